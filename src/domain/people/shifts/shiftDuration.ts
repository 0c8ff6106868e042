/*
 * Turns two timestamps into a duration in whole minutes, as a short text and as a spoken one. A
 * shift without an end runs until now.
 */
import { serviceNow } from '@/core/dates/serviceClock';

const MINUTE_MS = 60_000;

/** How long a shift lasts, breaks included: as screens show it and as screen readers say it. */
export function shiftDuration(
  clockedInAt: string,
  clockedOutAt?: string | null,
  now = serviceNow(),
): { text: string; spoken: string } {
  const end = clockedOutAt ? Date.parse(clockedOutAt) : now;
  // An end before the start counts as 0. An unreadable date gives NaN, which Math.max passes on to
  // the next check.
  const total = Math.max(0, Math.floor((end - Date.parse(clockedInAt)) / MINUTE_MS));
  if (Number.isNaN(total)) return { text: '—', spoken: 'duración desconocida' };
  if (total === 0) return { text: 'menos de 1 min', spoken: 'menos de un minuto' };
  // 125 minutes give "2 h 5 min". With 120 the minutes are 0 and get filtered out, leaving "2 h".
  const hours = Math.floor(total / 60);
  const minutes = total % 60;
  return {
    text: [hours && `${hours} h`, minutes && `${minutes} min`].filter(Boolean).join(' '),
    spoken: [hours && counted(hours, 'hora'), minutes && counted(minutes, 'minuto')]
      .filter(Boolean)
      .join(' y '),
  };
}

const counted = (count: number, unit: string) => `${count} ${unit}${count === 1 ? '' : 's'}`;
