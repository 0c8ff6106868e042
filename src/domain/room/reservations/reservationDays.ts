import { LOCALE } from '@/core/config/constants';
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import type { Reservation, ReservationStatus } from './types';

const dayLabel = new Intl.DateTimeFormat(LOCALE, {
  weekday: 'short',
  day: 'numeric',
  timeZone: 'UTC',
});

const dayAndMonthLabel = new Intl.DateTimeFormat(LOCALE, {
  weekday: 'short',
  day: 'numeric',
  month: 'short',
  timeZone: 'UTC',
});

const FOUR_WEEKS = 28;

/** The days to choose from, the first one included. */
export const buildDayOptions = (firstDay: string, count: number) =>
  Array.from({ length: count }, (_, index) => {
    const iso = addDays(firstDay, index);
    // From February to March, weekday and number are the same again.
    const isAgain = index >= FOUR_WEEKS && addDays(iso, -FOUR_WEEKS).endsWith(iso.slice(-2));
    return { iso, label: (isAgain ? dayAndMonthLabel : dayLabel).format(Date.parse(iso)) };
  });

/** Whoever reserves for half past midnight comes in the same evening. */
export const EVENING_ENDS_AT = 5;

/** Whether the guests are expected or here: only these reservations count. */
export const esReservaViva = (status: ReservationStatus) =>
  status === 'PENDING' || status === 'CONFIRMED' || status === 'SEATED';

export type ReservationDay = { date: string; items: Reservation[] };

/** All of them, day by day and in the order of their start. */
export function agruparPorDia(
  reservations: readonly Reservation[],
  zone?: string | null,
): ReservationDay[] {
  const days = new Map<string, Reservation[]>();
  for (const reservation of reservations) {
    const date = isoDateInTz(reservation.startAt, zone);
    if (date) days.set(date, [...(days.get(date) ?? []), reservation]);
  }
  return [...days]
    .map(([date, items]) => ({
      date,
      items: items.sort((a, b) => compareText(a.startAt, b.startAt)),
    }))
    .sort((a, b) => compareText(a.date, b.date));
}

export const contarPorDia = (
  reservations: readonly Reservation[],
  zone?: string | null,
): ReadonlyMap<string, number> =>
  new Map(
    agruparPorDia(liveOnes(reservations), zone).map(({ date, items }) => [date, items.length]),
  );

export function resumenReservas(reservations: readonly Reservation[]) {
  const live = liveOnes(reservations);
  return {
    reservas: live.length,
    personas: live.reduce((sum, { partySize }) => sum + partySize, 0),
    pendientes: live.filter(({ status }) => status === 'PENDING').length,
  };
}

const liveOnes = (reservations: readonly Reservation[]) =>
  reservations.filter(({ status }) => esReservaViva(status));

function compareText(a: string, b: string) {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}
