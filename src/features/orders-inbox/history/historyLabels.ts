import { formatTime, isoDateInTz } from '@/core/dates/dates';
import type { PosSession } from '@/domain/open-till/types';

const DAY_MS = 24 * 60 * 60_000;

/** "Hoy", "Ayer" or the date, on the device's calendar. */
export function dayLabel(time: string, now: number): string {
  const date = isoDateInTz(time);
  if (date === isoDateInTz(now)) return 'Hoy';
  if (date === isoDateInTz(now - DAY_MS)) return 'Ayer';
  return date.split('-').reverse().join('-');
}

/** When a till was open. */
export function sessionTimingLabel(
  { status, openedAt, closedAt }: Pick<PosSession, 'status' | 'openedAt' | 'closedAt'>,
  now: number,
): string {
  const dayOf = (time: string) => dayLabel(time, now).toLowerCase();
  const opened = `${formatTime(openedAt)} (${dayOf(openedAt)})`;
  if (status === 'OPEN') return `Abierta desde las ${opened}`;
  if (!closedAt) return `Cerrada · abrió ${opened}`;
  const closed = `${formatTime(closedAt)} (${dayOf(closedAt)})`;
  const isSameDay = dayOf(openedAt) === dayOf(closedAt);
  return `Cerrada · de ${isSameDay ? formatTime(openedAt) : opened} a ${closed}`;
}
