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

/** Whether others come, or should have come, while guests who sit down now are still there. */
const comesMeanwhile = ({ status, startAt, endAt }: Reservation, { minutes }: Stay, now: number) =>
  esReservaViva(status) &&
  status !== 'SEATED' &&
  Date.parse(startAt) < now + minutes * MINUTE_MS &&
  Date.parse(endAt) > now;

/** Who will need one of the free tables, while no table shows that they come. */
export function expectedWithoutTable(
  reservations: readonly Reservation[],
  tables: readonly DiningTable[],
  now: number,
): Reservation[] {
  const ids = new Set(tables.map(({ id }) => id));
  return reservations.filter(
    (one) =>
      comesMeanwhile(one, USUAL_STAY, now) &&
      // Their table may have been deleted.
      !(one.tableId && ids.has(one.tableId)),
  );
}

/** By table, the first other party that has reserved it for a time at which guests who sit down now are still there. */
export function expectedMeanwhile(
  reservations: readonly Reservation[],
  stay: Stay,
  tables: readonly DiningTable[],
  now: number,
): ReadonlyMap<string, Reservation> {
  const tableOf = mainTableOf(tables);
  const expected = new Map<string, Reservation>();
  const inOrder = [...reservations].sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt));
  for (const other of inOrder) {
    const isOther = other.id !== stay.reservationId;
    if (!other.tableId || !isOther || !comesMeanwhile(other, stay, now)) continue;
    const tableId = tableOf(other.tableId);
    if (!expected.has(tableId)) expected.set(tableId, other);
  }
  return expected;
}
