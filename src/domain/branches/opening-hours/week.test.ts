/*
 * Checks the texts shown for a window and how an empty week is interpreted. Sunday is used because
 * its next day wraps round to the start of the week.
 */
import {
  addWindow,
  carryoverDescriptions,
  EMPTY_WEEKLY,
  openingHoursMeaning,
  windowSummary,
} from './week';

test.each([
  ['09:00', '18:00', 'Domingo 09:00 → Domingo 18:00', []],
  [
    '20:00',
    '02:00',
    'Domingo 20:00 → Lunes 02:00',
    ['Hasta las 02:00, continúa el turno de domingo'],
  ],
  ['20:00', '00:00', 'Domingo 20:00 → Lunes 00:00', []],
  ['10:00', '24:00', 'Domingo 10:00 → Lunes 00:00', []],
  [
    '08:00',
    '08:00',
    'Domingo 08:00 → Lunes 08:00 · Turno de 24 horas',
    ['Hasta las 08:00, continúa el turno de domingo'],
  ],
  ['9:00', '02:00', null, []],
  ['20:00', '24:01', null, []],
])('a Sunday from %s to %s', (open, close, summary, notesOnMonday) => {
  const window = { open, close };
  expect(windowSummary('sun', window)).toBe(summary);
  const week = addWindow(EMPTY_WEEKLY, 'sun', window);
  // A shift that ends at midnight leaves no note, as nothing of it falls on Monday.
  expect(carryoverDescriptions(week, 'mon')).toEqual(notesOnMonday);
});

test('an empty week that was stored is told from one that nobody has set', () => {
  expect(openingHoursMeaning(EMPTY_WEEKLY, null)).toBe('sin-horario');
  // A document that breaks the rules counts as not set, while `{ weekly: {} }` is valid because
  // missing days default to empty lists.
  expect(openingHoursMeaning(EMPTY_WEEKLY, { weekly: { mon: 'never' } })).toBe('sin-horario');
  expect(openingHoursMeaning(EMPTY_WEEKLY, { weekly: {} })).toBe('cerrada-siempre');
});
