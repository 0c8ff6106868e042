/*
 * Checks the wording nextSoldAt gives for the next sale of one dish, seen from a fixed Thursday at
 * 15:15, and the cases where it answers null.
 */
import { nextSoldAt } from './nextSoldAt';
import type { Menu } from './types';

const NOON = 12 * 60;
/** A Thursday, at a quarter past three in the afternoon. */
const NOW = Date.parse('2026-01-15T15:15:00-03:00');

const lunch = (...days: number[]): Menu => ({
  id: 'lunch',
  name: 'Almuerzo',
  isActive: true,
  products: [{ id: 'entry', productId: 'cazuela' }],
  schedules: days.map((dayOfWeek) => ({
    id: `${dayOfWeek}`,
    dayOfWeek,
    startMinute: NOON,
    endMinute: NOON + 180,
  })),
});
const pie = { id: 'other', productId: 'empanada' };
const evening = { id: 'e', dayOfWeek: 4, startMinute: 19 * 60 + 30, endMinute: 23 * 60 };

// Lunch ends at 15:00, so Thursday's slot is just over at 15:15 and lunch(4) alone waits a whole
// week. The slot from 900 to 930 runs from 15:00 to 15:30 and is under way, hence null.
it.each<[string, Menu[], string | null]>([
  ['tonight', [lunch(5), { ...lunch(), schedules: [evening] }], 'hoy a las 19:30'],
  [
    'tomorrow',
    [lunch(1, 4, 5), { ...lunch(), products: [pie], schedules: [evening] }],
    'mañana a las 12:00',
  ],
  ['next week', [lunch(2, 4)], 'el martes a las 12:00'],
  ['a week later', [lunch(4)], 'el jueves a las 12:00'],
  [
    'it is sold now',
    [{ ...lunch(5), schedules: [{ ...evening, startMinute: 900, endMinute: 930 }] }],
    null,
  ],
  ['its menu is paused', [{ ...lunch(5), isActive: false }], null],
  ['it has no slots', [lunch()], null],
])('tells when a dish is sold again: %s', (_case, menus, expected) => {
  expect(nextSoldAt(menus, 'cazuela', NOW)).toBe(expected);
});
