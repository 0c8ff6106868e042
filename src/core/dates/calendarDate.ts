import { offsetAt, zonedWallTimeToUtcIso } from './dates';

const HOUR_MS = 60 * 60_000;
const DAY_MS = 24 * HOUR_MS;

export const SHORT_MONTHS = [
  'ene',
  'feb',
  'mar',
  'abr',
  'may',
  'jun',
  'jul',
  'ago',
  'sep',
  'oct',
  'nov',
  'dic',
] as const;

/** Whether a text "YYYY-MM-DD" names a day that exists: "2027-02-29" does not. */
export function isCalendarDate(text: string): boolean {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(text)) return false;
  const date = new Date(`${text}T00:00:00Z`);
  return !Number.isNaN(date.getTime()) && date.toISOString().startsWith(text);
}

/** The day that many days later, or earlier for a negative number. */
export const addDays = (date: string, days: number) =>
  new Date(Date.parse(`${date}T00:00:00Z`) + days * DAY_MS).toISOString().slice(0, 10);

/** The first instant of a day in a zone; without one, on the device's clock. */
export const startOfDayIso = (date: string, zone?: string | null) =>
  zonedWallTimeToUtcIso(date, '00:00', zone);

/** The last millisecond of a day, also of one that is an hour longer or shorter than others. */
export const endOfDayIso = (date: string, zone?: string | null) =>
  new Date(Date.parse(startOfDayIso(addDays(date, 1), zone)) - 1).toISOString();

/** The day of an instant where days begin at another hour than midnight. */
export const businessDateAt = (instant: number, startHour: number, zone?: string | null) =>
  new Date(instant + offsetAt(instant, zone) - startHour * HOUR_MS).toISOString().slice(0, 10);

/** "5 mar" for "2025-03-05": the day that the text names, whatever the device's zone. */
export const shortDay = (date: string) =>
  `${Number(date.slice(8, 10))} ${SHORT_MONTHS[Number(date.slice(5, 7)) - 1]}`;

/** "5 mar 2025" */
export const shortDayAndYear = (date: string) => `${shortDay(date)} ${date.slice(0, 4)}`;

/** The last second of a day in a zone; without one, on the device's clock. */
export const lastSecondIso = (date: string, zone?: string | null) =>
  new Date(Date.parse(startOfDayIso(addDays(date, 1), zone)) - 1000).toISOString();
