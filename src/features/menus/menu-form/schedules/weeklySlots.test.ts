/*
 * Checks the parsing of typed days and hours through the text a person would read, and the overlap
 * test through slots parsed the same way. Each table row is a case: days, start, end and what
 * should come out.
 */
import { doOverlap, parseScheduleForDays, scheduleSummary } from './weeklySlots';

// Covers nights split at midnight, an end of 0:00 that leaves nothing for the next day, loose
// forms such as "9" and " 9:05 ", and the refusals.
it.each([
  [[5, 6], '22:00', '02:00', 'Vie 22:00–24:00, Sáb 00:00–02:00, Sáb 22:00–24:00, Dom 00:00–02:00'],
  [[1], '18:00', '0:00', 'Lun 18:00–24:00'],
  [[1], '9', '22', 'Lun 09:00–22:00'],
  // The same slot comes from two days.
  [[2, 1, 1], ' 9:05 ', '11:30', 'Lun 09:05–11:30, Mar 09:05–11:30'],
  [[], '12:00', '15:00', 'Elegí al menos un día.'],
  [[1], '12:00', '24:00', 'Horas inválidas (usá HH:MM).'],
  [[1], '12.30', '15:00', 'Horas inválidas (usá HH:MM).'],
  [[1], '12:00', '12:00', 'Inicio y fin no pueden ser iguales.'],
])('the days %j from %s to %s: %s', (days, start, end, expected) => {
  const { value, error } = parseScheduleForDays(days, start, end);
  expect(error ?? value?.map(scheduleSummary).join(', ')).toBe(expected);
});

// The third row starts at 15:00, just where the fixed slot ends, and shares nothing; the fourth
// has the same hours on another day.
it.each([
  [[1, 2], '14:00', '16:00', true],
  [[2], '11:00', '18:00', true],
  [[2], '15:00', '18:00', false],
  [[3], '12:00', '15:00', false],
])(
  'Tuesday from 12:00 to 15:00 and the days %j from %s to %s share hours: %s',
  (days, start, end, expected) => {
    const slots = (...times: Parameters<typeof parseScheduleForDays>) =>
      parseScheduleForDays(...times).value ?? [];
    expect(doOverlap(slots([2], '12:00', '15:00'), slots(days, start, end))).toBe(expected);
  },
);
