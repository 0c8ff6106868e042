/*
 * Pins the wording where it changes, and for an opening time that lies ahead of the clock.
 */
import { tillAge } from './tillAge';

it.each([
  [-5, 'recién'],
  [0, 'recién'],
  [59, 'hace 59 min'],
  [60, 'hace 1h'],
  [125, 'hace 2h 5m'],
])('after %i minutes a till reads "%s"', (minutes, age) => {
  const openedAt = '2026-03-05T12:00:00.000Z';
  expect(tillAge(openedAt, Date.parse(openedAt) + minutes * 60_000)).toBe(age);
});
