/*
 * Names, orders, filters and counts the points of a branch without changing the list it is given.
 * What a tag's state is comes from the caller through `stateOf`, so nothing here knows where marks
 * are kept.
 */
import { compareNumbered } from '@/core/text/collation';
import type { NfcTagState } from './nfcTagStatus';
import type { QrPoint } from './types';

export type QrPointFilter = 'ALL' | 'TABLE' | 'KIOSK' | 'PAUSED' | 'UNTAGGED';

type StateOf = (point: QrPoint) => NfcTagState;

export function qrPointName({ mode, tableCode, label }: QrPoint): string {
  // `||` and not `??`, so that a label of spaces, empty once trimmed, also gives way to the
  // fallback.
  if (mode !== 'TABLE') return label?.trim() || 'Kiosco';
  // The outer trim removes the space that is left when there is no code: "Mesa " becomes "Mesa".
  return `Mesa ${tableCode?.trim() ?? ''}`.trim();
}

/** Tables first, and table 2 before table 10. */
export const sortQrPoints = (points: readonly QrPoint[]) =>
  [...points].sort(
    (a, b) =>
      Number(b.mode === 'TABLE') - Number(a.mode === 'TABLE') ||
      compareNumbered(qrPointName(a), qrPointName(b)),
  );

export function filterQrPoints(
  points: readonly QrPoint[],
  filter: QrPointFilter,
  stateOf: StateOf,
): QrPoint[] {
  // The record type requires an entry for each filter, so a new one without a rule doesn't
  // compile.
  const filters: Record<QrPointFilter, (point: QrPoint) => boolean> = {
    ALL: () => true,
    TABLE: ({ mode }) => mode === 'TABLE',
    KIOSK: ({ mode }) => mode === 'KIOSK',
    PAUSED: ({ isActive }) => !isActive,
    // A stale tag counts as untagged here, since it has to be written again.
    UNTAGGED: (point) => stateOf(point) !== 'CURRENT',
  };
  return points.filter(filters[filter]);
}

/** A point may count more than once. */
export function summarizeQrPoints(points: readonly QrPoint[], stateOf: StateOf) {
  const count = (matches: (point: QrPoint) => boolean) => points.filter(matches).length;
  // Kept apart because kiosks are the remainder: whatever isn't a table counts as one.
  const tables = count(({ mode }) => mode === 'TABLE');
  return {
    total: points.length,
    tables,
    kiosks: points.length - tables,
    paused: count(({ isActive }) => !isActive),
    tagged: count((point) => stateOf(point) === 'CURRENT'),
    stale: count((point) => stateOf(point) === 'STALE'),
  };
}

/** Those worth printing: the others show customers a page that is not available. */
export const deployableQrPoints = (points: readonly QrPoint[]) =>
  points.filter(({ isActive, tableHasQr }) => isActive && tableHasQr !== false);
