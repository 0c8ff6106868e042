/*
 * Builds the Spanish warning about the reservations that would lose their table. The query starts
 * at the beginning of today in the branch's time zone, and its result is filtered, cut to the
 * first names and put into one sentence. Missing data gives the same empty string as no
 * reservation.
 */
import { LOCALE } from '@/core/config/constants';
import { startOfDayIso } from '@/core/dates/calendarDate';
import { formatDateTime, isoDateInTz } from '@/core/dates/dates';
import { useCan } from '@/core/permissions/grants';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { esReservaViva } from '@/domain/room/reservations/reservationDays';
import { useReservations } from '@/domain/room/reservations/reservationQueries';
import type { DiningTable } from '@/domain/room/tables/types';

const NAMED = 3;

/** Who will come for a table, in words; empty where nobody has reserved it. */
export function useTableBookings(table: DiningTable | undefined): string {
  const zone = useZoneHere();
  const today = isoDateInTz(useMinute(), zone);
  const { data } = useReservations(
    { tableId: table?.id, dateFrom: startOfDayIso(today, zone) },
    { enabled: useCan('RESERVATION_VIEW') && table !== undefined },
  );
  const expected = (data?.items ?? []).filter(
    ({ status }) => esReservaViva(status) && status !== 'SEATED',
  );
  if (expected.length === 0) return '';
  const names = expected
    .slice(0, NAMED)
    .map(({ customerName, startAt }) => `${customerName}, ${formatDateTime(startAt, LOCALE, zone)}`)
    .join('; ');
  // Five reservations name three and end in `; y 2 más`; with three or fewer the difference isn't
  // positive and nothing is added.
  const others = expected.length - NAMED;
  const rest = others > 0 ? `; y ${others} más` : '';
  return expected.length === 1
    ? `Tiene una reserva, que queda sin mesa: ${names}.`
    : `Tiene ${expected.length} reservas, que quedan sin mesa: ${names}${rest}.`;
}
