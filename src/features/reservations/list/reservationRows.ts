/*
 * Flattens days with their reservations into rows for a single list, putting a heading before the
 * reservations of each day.
 */
import { LOCALE } from '@/core/config/constants';
import { addDays } from '@/core/dates/calendarDate';
import type { ReservationDay } from '@/domain/room/reservations/reservationDays';
import type { Reservation } from '@/domain/room/reservations/types';

export type ReservationListRow = { id: string } & (
  | { heading: string; reservation?: undefined }
  | { reservation: Reservation; isFirst: boolean }
);

/**
 * A date without a time is parsed as midnight UTC; a zone west of it would print the day before.
 */
const dateText = new Intl.DateTimeFormat(LOCALE, {
  weekday: 'short',
  day: 'numeric',
  month: 'short',
  timeZone: 'UTC',
});

/**
 * Given today as 2026-04-30, the date 2026-05-01 becomes "Mañana".
 */
function headingOf(date: string, today: string) {
  if (date === today) return 'Hoy';
  return date === addDays(today, 1) ? 'Mañana' : dateText.format(Date.parse(date));
}

/** One long list, in which every day begins with its name. */
export const reservationRows = (
  days: readonly ReservationDay[],
  today: string,
): ReservationListRow[] =>
  days.flatMap(({ date, items }) => [
    { id: date, heading: headingOf(date, today) },
    ...items.map((reservation, index) => ({
      id: reservation.id,
      reservation,
      isFirst: index === 0,
    })),
  ]);
