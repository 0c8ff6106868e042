import { addDays, shortDay, shortDayAndYear } from '@/core/dates/calendarDate';

/** Days "YYYY-MM-DD" that are being chosen. */
export type PickedDays = { start?: string; end?: string };

const MONTHS = [
  'Enero',
  'Febrero',
  'Marzo',
  'Abril',
  'Mayo',
  'Junio',
  'Julio',
  'Agosto',
  'Septiembre',
  'Octubre',
  'Noviembre',
  'Diciembre',
] as const;

const firstOfMonth = (day: string) => `${day.slice(0, 8)}01`;

/** The first day of the month before or after the one that a day lies in. */
export const monthBefore = (day: string) => firstOfMonth(addDays(firstOfMonth(day), -1));
export const monthAfter = (day: string) => firstOfMonth(addDays(firstOfMonth(day), 31));

export const monthName = (day: string) => MONTHS[Number(day.slice(5, 7)) - 1] ?? '';

/** "5 de Marzo de 2025" */
export const wholeDate = (day: string) =>
  `${Number(day.slice(8))} de ${monthName(day)} de ${day.slice(0, 4)}`;

/** The days of a month, and how many places stay empty before them in weeks that begin on Monday. */
export function daysOfMonth(anyDay: string) {
  const first = firstOfMonth(anyDay);
  const count = Number(addDays(monthAfter(first), -1).slice(8));
  return {
    gap: (new Date(`${first}T00:00:00Z`).getUTCDay() + 6) % 7,
    days: Array.from({ length: count }, (_, index) => addDays(first, index)),
  };
}

/** The second day ends the range, or begins it when it is the earlier one. A third begins anew. */
export function pickDay({ start, end }: PickedDays, day: string): PickedDays {
  if (!start || end) return { start: day };
  return day < start ? { start: day, end: start } : { start, end: day };
}

export const isBetween = ({ start, end }: PickedDays, day: string) =>
  start !== undefined && end !== undefined && day > start && day < end;

/** The title of the button that applies the choice. */
export function applyTitle({ start, end }: PickedDays, today: string): string {
  if (!start) return 'Elegí las fechas';
  if (!end) return 'Elegí la fecha final';
  const wordsOf = (day: string) =>
    day.slice(0, 4) === today.slice(0, 4) ? shortDay(day) : shortDayAndYear(day);
  return `Aplicar · ${wordsOf(start)} → ${wordsOf(end)}`;
}
