import { addDays } from '@/core/dates/calendarDate';
import { formatTime, isoDateInTz } from '@/core/dates/dates';
import type { PosSession } from '@/domain/open-till/types';

/** "Hoy", "Ayer" or the date, on the device's calendar. */
export function dayLabel(time: string, now: number): string {
  const date = isoDateInTz(time);
  const today = isoDateInTz(now);
  if (date === today) return 'Hoy';
  if (date === addDays(today, -1)) return 'Ayer';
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
