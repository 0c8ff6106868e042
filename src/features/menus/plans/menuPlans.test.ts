/*
 * Checks how typed plan fields become the input for the server, which mistakes are refused and
 * with what reason, and how plans are grouped around a given day. Refusals come back as values,
 * not as thrown errors.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { buildMenuPlanInput, formatPlanDate, groupPlansByDate } from './menuPlans';

/**
 * The spaces are deliberate: the date must come out trimmed, and notes of blanks alone must become
 * null.
 */
const BRUNCH = {
  menuId: 'brunch',
  date: ' 2024-02-29 ',
  mealPeriod: 'BRUNCH',
  start: '10:00',
  end: '14:00',
  locationId: null,
  notes: '  ',
} as const;

it('sends a plan as it was meant', () => {
  expect(buildMenuPlanInput(BRUNCH)).toEqual({
    menuId: 'brunch',
    date: '2024-02-29',
    mealPeriod: 'BRUNCH',
    startMinute: 600,
    endMinute: 840,
    locationId: null,
    notes: null,
  });
});

/**
 * 2025 is no leap year, so its February 29 is refused although it has the right shape; "2025-2-5"
 * fails for the missing zeros.
 */
const NO_DATE = new FieldProblem('Fecha', 'Fecha inválida (usá AAAA-MM-DD).');

// The first row is wrong twice, and the menu is reported before the date. Unlike a weekly slot, a
// plan from 22:00 to 02:00 is refused, not split.
it.each([
  [{ menuId: null, date: '' }, new FieldProblem('Menú', 'Elegí un menú.')],
  [{ date: '2025-02-29' }, NO_DATE],
  [{ date: '2025-2-5' }, NO_DATE],
  [{ end: '24:00' }, 'Horas inválidas (usá HH:MM).'],
  [{ start: '22:00', end: '02:00' }, 'El fin debe ser posterior al inicio.'],
])('refuses %j', (changes, reason) => {
  expect(buildMenuPlanInput({ ...BRUNCH, ...changes })).toEqual(reason);
});

it('shows today first, then what is near', () => {
  // Given out of order: the 20th stands before the 6th, and the upcoming group must still come out
  // by date.
  const plans = ['2025-01-20', '2025-01-04', '2025-01-05', '2025-01-06'].map((date) => ({ date }));
  const { today, upcoming, past } = groupPlansByDate(plans, '2025-01-05');
  expect(
    [today, upcoming, past].map((group) => group.map(({ date }) => formatPlanDate(date))),
  ).toEqual([['dom 5 ene'], ['lun 6 ene', 'lun 20 ene'], ['sáb 4 ene']]);
});
