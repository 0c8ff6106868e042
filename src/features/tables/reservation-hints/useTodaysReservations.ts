import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { expectedWithoutTable } from '@/domain/room/reservations/expectedMeanwhile';
import { partyNamedBy, type TableOrder } from '@/domain/room/reservations/seatedParty';
import type { Reservation } from '@/domain/room/reservations/types';
import { useReservationsAroundNow } from '@/domain/room/reservations/useReservationsAroundNow';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { nextReservation, reservationsByTable } from './reservationsByTable';

const NONE: never[] = [];

/**
 * What is reserved at each table and at those joined to it, by the branch's clock. Nothing for people who
 * may not see it.
 */
export function useTodaysReservations(
  tables: readonly DiningTable[],
  ordersForTable: (table: DiningTable) => readonly TableOrder[],
) {
  const zone = useZoneHere();
  const now = useMinute();
  const known = useReservationsAroundNow(now);
  const reservations = known ?? NONE;
  const tableOf = mainTableOf(tables);
  const byTable = reservationsByTable(reservations, now, tableOf);
  const reservationsFor = ({ id }: DiningTable) => byTable.get(id) ?? NONE;
  /** However late it is: they sit there until their account is closed, or goes to another table. */
  function seatedAt(table: DiningTable): Reservation | undefined {
    for (const order of ordersForTable(table)) {
      // Others of that name may have left since lunch.
      const since = Date.parse(order.createdAt);
      const current = reservations.filter(({ endAt }) => !(Date.parse(endAt) <= since));
      const party = partyNamedBy(order, current, tableOf);
      if (party) return party;
    }
  }
  return {
    knowsReservations: known !== undefined,
    reservationsFor,
    /** How many parties will soon need a table and have none. */
    expectedWithoutTable: expectedWithoutTable(reservations, tables, now).length,
    /** Time and name of the party that sits there, or else of the next one. */
    reservationHint(table: DiningTable) {
      const party = seatedAt(table) ?? nextReservation(reservationsFor(table));
      return party && `${formatTime(party.startAt, LOCALE, zone)} · ${party.customerName}`;
    },
  };
}
