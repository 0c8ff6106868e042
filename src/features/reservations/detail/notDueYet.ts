import { LOCALE } from '@/core/config/constants';
import { formatDate, formatTime, isoDateInTz } from '@/core/dates/dates';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';

const HOUR_MS = 60 * 60_000;

/** When a party comes that isn't due for hours; null for one that may well be here. */
export function notDueYet(startAt: string, now: number, zone: string): string | null {
  if (!(Date.parse(startAt) - now > HOUR_MS)) return null;
  const isToday = isoDateInTz(startAt, zone) === isoDateInTz(now, zone);
  const day = isToday ? '' : `el ${formatDate(startAt, LOCALE, zone)} a `;
  const { label } = reservationCountdown(startAt, now);
  return `La reserva es para ${day}las ${formatTime(startAt, LOCALE, zone)} (${label}).`;
}
