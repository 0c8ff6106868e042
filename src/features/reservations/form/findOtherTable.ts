import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { businessDateAt } from '@/core/dates/calendarDate';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { zoneHere } from '@/domain/branches/branchZone';
import { expectedMeanwhile } from '@/domain/room/reservations/expectedMeanwhile';
import { EVENING_ENDS_AT } from '@/domain/room/reservations/reservationDays';
import { reservationsInRangeQuery } from '@/domain/room/reservations/reservationQueries';
import type { Reservation } from '@/domain/room/reservations/types';
import { addMinutes, durationMinutes } from '@/domain/room/reservations/wallClock';
import { separated } from '@/domain/room/tables/joinedTables';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import { ALL_ZONE, visibleTables } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';

const DAY_MINUTES = 24 * 60;

type Party = Pick<Reservation, 'id' | 'tableId' | 'partySize' | 'startAt' | 'endAt'>;

/** The smallest table that holds a party at the time of its reservation and that nobody else has reserved by then. */
export function otherTableFor(
  { id: reservationId, tableId, partySize, startAt, endAt }: Party,
  tables: readonly DiningTable[],
  reservations: readonly Reservation[],
): DiningTable | undefined {
  // Who sits at a table now has reserved it until their own time ends.
  const all = reservations.map((one) =>
    one.status === 'SEATED' ? { ...one, status: 'CONFIRMED' as const } : one,
  );
  const stay = { reservationId, minutes: durationMinutes(startAt, endAt) };
  const reserved = expectedMeanwhile(all, stay, tables, Date.parse(startAt));
  return visibleTables(tables, ALL_ZONE)
    .filter((table) => table.isActive && table.seats >= partySize)
    .filter(({ id }) => id !== tableId && !reserved.has(id))
    .sort((a, b) => a.seats - b.seats)[0];
}

/** Nothing for a party that has no table, and where nobody can tell in time. */
export async function findOtherTable(client: QueryClient, party: Party) {
  if (!party.tableId) return undefined;
  const { activeBranchId } = useCurrentUserStore.getState();
  // Whoever came the evening before may still be there.
  const range = { dateFrom: addMinutes(party.startAt, -DAY_MINUTES), dateTo: party.endAt };
  const [tables, reservations] = await Promise.all([
    lookNow(client, tablesQuery(activeBranchId)),
    lookNow(client, reservationsInRangeQuery(range)),
  ]);
  if (!tables || !reservations) return undefined;
  return otherTableFor(party, isThisEvening(party) ? tables : separated(tables), reservations);
}

function isThisEvening({ startAt }: Party) {
  const eveningOf = (instant: number) => businessDateAt(instant, EVENING_ENDS_AT, zoneHere());
  return eveningOf(Date.parse(startAt)) === eveningOf(serviceNow());
}
