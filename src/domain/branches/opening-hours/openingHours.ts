import { z } from 'zod';

/** Midnight at the end of a day may be written as 24:00. */
export const HHMM_REGEX = /^(?:(?:[01]\d|2[0-3]):[0-5]\d|24:00)$/;

/** By day of the week, as `Date` counts them. */
export const DAY_KEYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

const time = z.string().regex(HHMM_REGEX, 'Hora inválida (HH:MM)');

/** Belongs to the day on which it opens; closing at or before its opening time means the day after. */
export const timeWindowSchema = z.strictObject({ open: time, close: time });

const windows = z.array(timeWindowSchema);
const day = windows.default([]);

export const weeklyScheduleSchema = z.strictObject({
  mon: day,
  tue: day,
  wed: day,
  thu: day,
  fri: day,
  sat: day,
  sun: day,
});

/** Replaces the windows of one date. */
export const openingHoursExceptionSchema = z.strictObject({
  date: z.string().regex(/^\d{4}-\d{2}-\d{2}$/, 'Fecha inválida (YYYY-MM-DD)'),
  windows,
});

export const openingHoursSchema = z.strictObject({
  weekly: weeklyScheduleSchema,
  exceptions: z.array(openingHoursExceptionSchema).optional(),
});

export type TimeWindow = z.infer<typeof timeWindowSchema>;
export type OpeningHours = z.infer<typeof openingHoursSchema>;

/** Null for a document that is missing or breaks a rule. */
export const parseOpeningHours = (value: unknown): OpeningHours | null =>
  openingHoursSchema.safeParse(value).data ?? null;
