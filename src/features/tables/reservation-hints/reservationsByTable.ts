import { esReservaViva } from '@/domain/room/reservations/reservationDays';
import type { Reservation } from '@/domain/room/reservations/types';

/**
 * Those that still count at an instant, by the table's id, the earliest first. `tableOf` answers the
 * table under which those of another one count.
 */
export function reservationsByTable(
  reservations: readonly Reservation[],
  now: number,
  tableOf = (tableId: string) => tableId,
): ReadonlyMap<string, readonly Reservation[]> {
  const byTable = new Map<string, Reservation[]>();
  for (const reservation of reservations) {
    const { status, endAt } = reservation;
    // An end that can't be read hides nobody's reservation.
    if (!reservation.tableId || !esReservaViva(status) || Date.parse(endAt) <= now) continue;
    const tableId = tableOf(reservation.tableId);
    byTable.set(tableId, [...(byTable.get(tableId) ?? []), reservation]);
  }
  for (const list of byTable.values()) list.sort(byStart);
  return byTable;
}

/** Who has sat down there may have left since, or moved to another table. */
export const nextReservation = (list: readonly Reservation[] = []) =>
  list.find(({ status }) => status !== 'SEATED');

function byStart(a: Reservation, b: Reservation) {
  if (a.startAt === b.startAt) return 0;
  return a.startAt < b.startAt ? -1 : 1;
}
