import { LOCALE } from '@/core/config/constants';
import { formatDate, formatTime, isoDateInTz } from '@/core/dates/dates';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';

/** People come early, too. */
export const MAY_BE_HERE_MS = 60 * 60_000;

/** When a party comes that isn't due for longer than `marginMs`, or null. */
export function notDueYet(startAt: string, now: number, zone: string, marginMs = 0): string | null {
  if (!(Date.parse(startAt) - now > marginMs)) return null;
  const isToday = isoDateInTz(startAt, zone) === isoDateInTz(now, zone);
  const day = isToday ? '' : `el ${formatDate(startAt, LOCALE, zone)} a `;
  const { label } = reservationCountdown(startAt, now);
  return `La reserva es para ${day}las ${formatTime(startAt, LOCALE, zone)} (${label}).`;
}
