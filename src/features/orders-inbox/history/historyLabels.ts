/*
 * Words the days and the opening times of tills for the history. Both labels read an instant in
 * the zone of the given clock, so the device's own zone does not matter.
 */
import { addDays } from '@/core/dates/calendarDate';
import { formatTime, isoDateInTz } from '@/core/dates/dates';
import type { PosSession } from '@/domain/open-till/types';

/** What people look at, and by whose clocks they read it. */
export type Clock = { now: number; zone: string };

/** "Hoy", "Ayer" or the date. */
export function dayLabel(time: string, { now, zone }: Clock): string {
  // Days are compared as calendar dates in the zone, not as spans of 24 hours: 23:59 is already
  // "Ayer" one minute later.
  const date = isoDateInTz(time, zone);
  const today = isoDateInTz(now, zone);
  if (date === today) return 'Hoy';
  if (date === addDays(today, -1)) return 'Ayer';
  // Turns 2027-03-08 into 08-03-2027.
  return date.split('-').reverse().join('-');
}

/** When a till was open. */
export function sessionTimingLabel(
  { status, openedAt, closedAt }: Pick<PosSession, 'status' | 'openedAt' | 'closedAt'>,
  clock: Clock,
): string {
  const dayOf = (time: string) => dayLabel(time, clock).toLowerCase();
  const hourOf = (time: string) => formatTime(time, undefined, clock.zone);
  const opened = `${hourOf(openedAt)} (${dayOf(openedAt)})`;
  if (status === 'OPEN') return `Abierta desde las ${opened}`;
  if (!closedAt) return `Cerrada · abrió ${opened}`;
  const closed = `${hourOf(closedAt)} (${dayOf(closedAt)})`;
  // Within one day the day is named once, at the end: "de 09:00 a 17:00 (ayer)". Across midnight
  // both ends name theirs: "de 20:00 (ayer) a 02:10 (hoy)".
  const isSameDay = dayOf(openedAt) === dayOf(closedAt);
  return `Cerrada · de ${isSameDay ? hourOf(openedAt) : opened} a ${closed}`;
}
