import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useReservationsAroundNow } from '@/domain/room/reservations/useReservationsAroundNow';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { nextReservation, reservationsByTable } from './reservationsByTable';

const NONE: never[] = [];

/**
 * What is reserved at each table and at those joined to it, by the branch's clock. Nothing for people who
 * may not see it.
 */
export function useTodaysReservations(tables: readonly DiningTable[]) {
  const zone = useZoneHere();
  const now = useMinute();
  const reservations = useReservationsAroundNow(now);
  const byTable = reservationsByTable(reservations ?? NONE, now, mainTableOf(tables));
  const reservationsFor = ({ id }: DiningTable) => byTable.get(id) ?? NONE;
  return {
    knowsReservations: reservations !== undefined,
    reservationsFor,
    /** Time and name of the next one. */
    reservationHint(table: DiningTable) {
      const next = nextReservation(reservationsFor(table), table.status === 'AVAILABLE');
      return next && `${formatTime(next.startAt, LOCALE, zone)} · ${next.customerName}`;
    },
  };
}
