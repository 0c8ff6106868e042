import { LOCALE } from '@/core/config/constants';
import { formatDate, formatTime, isoDateInTz } from '@/core/dates/dates';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';
import type { Reservation } from '@/domain/room/reservations/types';

const HOUR_MS = 60 * 60_000;

/** What to ask before a party sits down that isn't due for hours; null for one that may well be here. */
export function earlyCheckIn(
  { customerName, startAt }: Pick<Reservation, 'customerName' | 'startAt'>,
  now: number,
  zone: string,
) {
  if (!(Date.parse(startAt) - now > HOUR_MS)) return null;
  const isToday = isoDateInTz(startAt, zone) === isoDateInTz(now, zone);
  const day = isToday ? '' : `el ${formatDate(startAt, LOCALE, zone)} a `;
  const time = `${day}las ${formatTime(startAt, LOCALE, zone)}`;
  const { label } = reservationCountdown(startAt, now);
  return {
    title: `¿${customerName} ya llegó?`,
    message: `La reserva es para ${time} (${label}). El check-in abre la cuenta ahora y deja de guardar la mesa para esa hora. No se puede deshacer.`,
    confirmLabel: 'Sentar ahora',
  };
}
