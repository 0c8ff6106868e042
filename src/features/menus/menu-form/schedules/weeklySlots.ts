/*
 * Turns the days and times typed in the form into weekly slots, and gives the labels, keys and
 * overlap test that work on them. Times are minutes from the start of the day, and days are
 * numbers from 0 for Sunday to 6 for Saturday. Parsing answers either slots or a message to show,
 * and doesn't throw for a mistake in the input.
 */
import type { MenuSchedule } from '@/domain/catalog/menus/types';
import { DAY_END, hhmmToMinutes, INVALID_TIMES, minutesToHHMM } from '../../dayTimes';

export type NewSlot = Omit<MenuSchedule, 'id'>;

/**
 * The absent half is typed as undefined, so that callers can destructure both and narrow on
 * either.
 */
type Parsed<Value> = { value: Value; error?: undefined } | { value?: undefined; error: string };

/** By `dayOfWeek`. */
export const DAY_LABELS = ['Dom', 'Lun', 'Mar', 'Mié', 'Jue', 'Vie', 'Sáb'] as const;

export const DAY_PRESETS = [
  { label: 'Lun a Vie', days: [1, 2, 3, 4, 5] },
  { label: 'Fin de semana', days: [0, 6] },
  { label: 'Todos', days: [0, 1, 2, 3, 4, 5, 6] },
] as const;

/**
 * A number outside 0 to 6 gives an empty label instead of "undefined" in the text.
 */
export const dayLabel = (dayOfWeek: number): string => DAY_LABELS[dayOfWeek] ?? '';

/** "Lun 12:00–15:00" */
export const scheduleSummary = ({ dayOfWeek, startMinute, endMinute }: NewSlot) =>
  `${dayLabel(dayOfWeek)} ${minutesToHHMM(startMinute)}–${minutesToHHMM(endMinute)}`;

/** The same for two slots that say the same. */
export const slotKey = ({ dayOfWeek, startMinute, endMinute }: NewSlot) =>
  [dayOfWeek, startMinute, endMinute].join(':');

/** Whether there is a moment in both. Slots that only meet have none. */
export const doOverlap = (some: readonly NewSlot[], others: readonly NewSlot[]) =>
  some.some((one) =>
    others.some(
      (other) =>
        one.dayOfWeek === other.dayOfWeek &&
        one.startMinute < other.endMinute &&
        other.startMinute < one.endMinute,
    ),
  );

/** The slots of the chosen days. A slot never crosses midnight, so that a night makes two that meet there. */
export function parseScheduleForDays(
  days: readonly number[],
  start: string,
  end: string,
): Parsed<NewSlot[]> {
  if (days.length === 0) return { error: 'Elegí al menos un día.' };
  // `in` on an array asks for an index, so 0 to 6 pass while 7, -1 and 1.5 do not.
  if (!days.every((day) => day in DAY_LABELS)) return { error: 'Día inválido.' };
  const from = hhmmToMinutes(start);
  const to = hhmmToMinutes(end);
  if (from === null || to === null) return { error: INVALID_TIMES };
  if (from === to) return { error: 'Inicio y fin no pueden ser iguales.' };
  // Copied first, since sort would reorder the caller's array. An end before the start means the
  // night: Friday (5) from 22:00 to 02:00 gives day 5 from 1320 to DAY_END and day 6 from 0 to
  // 120. The modulo takes Saturday's night to Sunday, 0. An end of 0:00 would leave a second slot
  // from 0 to 0, which the filter drops.
  const slots = [...days]
    .sort((a, b) => a - b)
    .flatMap((day): NewSlot[] =>
      to > from
        ? [{ dayOfWeek: day, startMinute: from, endMinute: to }]
        : [
            { dayOfWeek: day, startMinute: from, endMinute: DAY_END },
            { dayOfWeek: (day + 1) % DAY_LABELS.length, startMinute: 0, endMinute: to },
          ],
    )
    .filter(({ startMinute, endMinute }) => endMinute > startMinute);
  // A Map keeps one entry for each key at its first place, so the days [2, 1, 1] give Monday and
  // Tuesday once each.
  return { value: [...new Map(slots.map((slot) => [slotKey(slot), slot])).values()] };
}
