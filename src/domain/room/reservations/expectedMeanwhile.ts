import { mainTableOf } from '../tables/joinedTables';
import type { DiningTable } from '../tables/types';
import { esReservaViva } from './reservationDays';
import type { Reservation } from './types';

const MINUTE_MS = 60_000;

export type Stay = {
  /** What these guests have reserved themselves. */
  reservationId?: string;
  minutes: number;
};

/** Of guests who have reserved nothing, nobody knows how long they stay. */
export const USUAL_STAY: Stay = { minutes: 90 };

/** By table, the first other party that has reserved it for a time at which guests who sit down now are still there. */
export function expectedMeanwhile(
  reservations: readonly Reservation[],
  { reservationId, minutes }: Stay,
  tables: readonly DiningTable[],
  now: number,
): ReadonlyMap<string, Reservation> {
  const leaveAt = now + minutes * MINUTE_MS;
  const tableOf = mainTableOf(tables);
  const expected = new Map<string, Reservation>();
  const inOrder = [...reservations].sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt));
  for (const other of inOrder) {
    const isExpected = esReservaViva(other.status) && other.status !== 'SEATED';
    const meets = Date.parse(other.startAt) < leaveAt && Date.parse(other.endAt) > now;
    if (!other.tableId || other.id === reservationId || !isExpected || !meets) continue;
    const tableId = tableOf(other.tableId);
    if (!expected.has(tableId)) expected.set(tableId, other);
  }
  return expected;
}
