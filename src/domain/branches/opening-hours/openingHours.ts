import { array, defaulted, type Infer, object, optional, validate } from 'superstruct';
import { textLike } from '@/core/text/textLike';

/** Midnight at the end of a day may be written as 24:00. */
export const HHMM_REGEX = /^(?:(?:[01]\d|2[0-3]):[0-5]\d|24:00)$/;

/** By day of the week, as `Date` counts them. */
export const DAY_KEYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

const time = textLike(HHMM_REGEX, 'Hora inválida (HH:MM)');

/** Belongs to the day on which it opens; closing at or before its opening time means the day after. */
export const timeWindowSchema = object({ open: time, close: time });

const windows = array(timeWindowSchema);
const day = defaulted(windows, () => []);

export const weeklyScheduleSchema = object({
  mon: day,
  tue: day,
  wed: day,
  thu: day,
  fri: day,
  sat: day,
  sun: day,
});

/** Replaces the windows of one date. */
export const openingHoursExceptionSchema = object({
  date: textLike(/^\d{4}-\d{2}-\d{2}$/, 'Fecha inválida (YYYY-MM-DD)'),
  windows,
});

export const openingHoursSchema = object({
  weekly: weeklyScheduleSchema,
  exceptions: optional(array(openingHoursExceptionSchema)),
});

export type TimeWindow = Infer<typeof timeWindowSchema>;
export type OpeningHours = Infer<typeof openingHoursSchema>;

/** Null for a document that is missing or breaks a rule. */
export const parseOpeningHours = (value: unknown): OpeningHours | null =>
  validate(value, openingHoursSchema, { coerce: true })[1] ?? null;
