/*
 * Finds the nearest start among the weekly slots that offer a product and words it as a day and a
 * time. Slots and the present are both counted in minutes since Sunday 0:00, so waits wrap around
 * the week.
 */
import { offsetAt } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { zoneHere } from '@/domain/branches/branchZone';
import type { Menu } from './types';

const DAYS = ['domingo', 'lunes', 'martes', 'miércoles', 'jueves', 'viernes', 'sábado'];
const DAY = 24 * 60;
const WEEK = 7 * DAY;

/**
 * When the weekly slots of the menus offer a product again, as "mañana a las 12:00". Null while one of them does,
 * and where none ever will.
 */
export function nextSoldAt(menus: readonly Menu[], productId: string, now = serviceNow()) {
  // Shifted by the zone's offset, so that the UTC getters read the local weekday and time.
  const clock = new Date(now + offsetAt(now, zoneHere()));
  const minute = clock.getUTCDay() * DAY + clock.getUTCHours() * 60 + clock.getUTCMinutes();
  const waits = menus
    .filter((menu) => menu.isActive && menu.products.some((entry) => entry.productId === productId))
    .flatMap(({ schedules }) => schedules ?? [])
    .map(({ dayOfWeek, startMinute, endMinute }) => {
      const wait = (dayOfWeek * DAY + startMinute - minute + WEEK) % WEEK;
      // A slot that has begun wraps to nearly a week: 15:00 to 15:30 seen at 15:15 gives 10065,
      // above 10080 - 30, and counts as 0.
      return wait > WEEK - (endMinute - startMinute) ? 0 : wait;
    });
  if (waits.length === 0 || waits.includes(0)) return null;

  const start = minute + Math.min(...waits);
  const days = Math.floor(start / DAY) - clock.getUTCDay();
  const day = ['hoy', 'mañana'][days] ?? `el ${DAYS[(clock.getUTCDay() + days) % 7]}`;
  const time = `${Math.floor((start % DAY) / 60)}:${String(start % 60).padStart(2, '0')}`;
  return `${day} a las ${time}`;
}
