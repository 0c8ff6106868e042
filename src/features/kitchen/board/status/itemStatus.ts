/*
 * Holds the colour, the wording and the next step of each dish status. A dish goes from PENDING
 * over IN_PROGRESS to READY; a recall takes it to RECALLED, from where it joins IN_PROGRESS again.
 * The target, label and colour of a button all come from the same table of steps, so they can't
 * disagree.
 */
import type { KdsItemStatus } from '@/domain/kitchen/screens/types';
import { colors } from '@/ui/tokens';

export const STATUS_COLOR: Record<KdsItemStatus, string> = {
  PENDING: colors.textFaint,
  IN_PROGRESS: colors.warning,
  READY: colors.success,
  RECALLED: colors.danger,
};

const LABELS: Record<KdsItemStatus, string> = {
  PENDING: 'Pendiente',
  IN_PROGRESS: 'En preparación',
  READY: 'Listo',
  RECALLED: 'Por rehacer',
};

export const statusLabel = (status: KdsItemStatus) => LABELS[status];

type Step = { to: KdsItemStatus; label: string };

/**
 * READY has no entry, as the way out of it is a recall.
 */
const STEPS: Partial<Record<KdsItemStatus, Step>> = {
  PENDING: { to: 'IN_PROGRESS', label: 'Empezar' },
  IN_PROGRESS: { to: 'READY', label: 'Listo' },
  RECALLED: { to: 'IN_PROGRESS', label: 'Reanudar' },
};

export const nextKdsStatus = (status: KdsItemStatus) => STEPS[status]?.to;

export const advanceLabel = (status: KdsItemStatus) => STEPS[status]?.label;

/** A button has the colour of the status that it leads to. */
export const advanceColor = (status: KdsItemStatus) =>
  STATUS_COLOR[nextKdsStatus(status) ?? 'IN_PROGRESS'];

type ItemAction = { kind: 'advance' | 'recall'; label: string };

/**
 * Null means no button. PENDING gives "Empezar" as an advance and READY gives "Rehacer" as a
 * recall, but without the permission even starting a dish is ruled out.
 */
export function resolveItemAction(status: KdsItemStatus, canMarkReady: boolean): ItemAction | null {
  if (!canMarkReady) return null;
  const label = advanceLabel(status);
  if (label) return { kind: 'advance', label };
  // A status that this release doesn't know has no step of its own.
  return status === 'READY' ? { kind: 'recall', label: 'Rehacer' } : null;
}
