import { isCalendarDate, shortDay } from '@/core/dates/calendarDate';
import { FieldProblem, type FormProblem } from '@/core/forms/FieldProblem';
import { DAY_END, hhmmToMinutes, INVALID_TIMES, minutesToHHMM } from '../dayTimes';
import { dayLabel } from '../menu-form/schedules/weeklySlots';

const MEAL_PERIOD_LABELS = {
  BREAKFAST: 'Desayuno',
  BRUNCH: 'Brunch',
  LUNCH: 'Almuerzo',
  TEA: 'Once/Té',
  DINNER: 'Cena',
  LATE_NIGHT: 'Trasnoche',
  ALL_DAY: 'Todo el día',
} as const;

type MealPeriod = keyof typeof MEAL_PERIOD_LABELS;

export const MEAL_PERIODS = Object.entries(MEAL_PERIOD_LABELS).map(([value, label]) => ({
  value: value as MealPeriod,
  label,
}));

/** What a form writes. Only publishing sets `isPublished`. */
export type MenuPlanInput = {
  menuId: string;
  /** "YYYY-MM-DD" */
  date: string;
  mealPeriod: MealPeriod;
  /** Minutes of that day, as `endMinute`: a plan never crosses midnight. */
  startMinute: number;
  endMinute: number;
  /** Null: every branch. */
  locationId: string | null;
  notes: string | null;
};

/** The menu of one date. Once published it beats the menus' weekly slots. */
export type MenuPlan = MenuPlanInput & { id: string; isPublished: boolean };

export type MenuPlanFields = {
  menuId: string | null;
  date: string;
  mealPeriod: MealPeriod;
  start: string;
  end: string;
  locationId: string | null;
  notes: string;
};

/** What is sent of the fields, or what is wrong with them. */
export function buildMenuPlanInput(fields: MenuPlanFields): MenuPlanInput | FormProblem {
  const { menuId, mealPeriod, locationId } = fields;
  const date = fields.date.trim();
  if (!menuId) return new FieldProblem('Menú', 'Elegí un menú.');
  if (!isCalendarDate(date)) return new FieldProblem('Fecha', 'Fecha inválida (usá AAAA-MM-DD).');
  const startMinute = hhmmToMinutes(fields.start);
  const endMinute = hhmmToMinutes(fields.end);
  if (startMinute === null || endMinute === null) return INVALID_TIMES;
  if (endMinute <= startMinute) return 'El fin debe ser posterior al inicio.';
  const notes = fields.notes.trim() || null;
  return { menuId, date, mealPeriod, startMinute, endMinute, locationId, notes };
}

/** "dom 5 ene", wherever the device is. */
export function formatPlanDate(date: string): string {
  if (!isCalendarDate(date)) return date;
  const weekday = dayLabel(new Date(`${date}T00:00:00Z`).getUTCDay());
  return `${weekday.toLowerCase()} ${shortDay(date)}`;
}

/** A plan ends at 23:59 at the latest, as its form reads it. */
export const planTime = (minute: number) => minutesToHHMM(minute, DAY_END - 1);

export const mealPeriodLabel = (period: MealPeriod): string => MEAL_PERIOD_LABELS[period] ?? period;

/** The next ones come nearest first; the others stay as the server sorts them. */
export function groupPlansByDate<Plan extends { date: string }>(
  plans: readonly Plan[],
  today: string,
) {
  return {
    today: plans.filter(({ date }) => date === today),
    upcoming: plans.filter(({ date }) => date > today).sort((a, b) => a.date.localeCompare(b.date)),
    past: plans.filter(({ date }) => date < today),
  };
}
