/*
 * Pins the instants at which nextMenuChange expects another menu, for one breakfast slot whose
 * edges add minutes 45 and 40 to the half hours; asked at exactly 12:00:05, it moves on to
 * 12:30:05.
 */
import { nextMenuChange } from './nextMenuChange';
import type { Menu } from './types';

const breakfast = { schedules: [{ startMinute: 7 * 60 + 45, endMinute: 11 * 60 + 40 }] } as Menu;

it.each([
  ['11:58:00', '12:00:05'],
  ['12:00:04', '12:00:05'],
  ['12:00:05', '12:30:05'],
  ['12:31:00', '12:40:05'],
  ['12:41:00', '12:45:05'],
  ['12:59:00', '13:00:05'],
])('a menu read at %s is read again at %s', (since, next) => {
  const at = (time: string) => Date.parse(`2026-09-17T${time}-03:00`);
  expect(new Date(nextMenuChange([breakfast], at(since)))).toEqual(new Date(at(next)));
});
