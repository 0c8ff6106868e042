/*
 * Holds the editor's rules for a week of windows: changing it, saying what it means and describing
 * it in words. The changing functions return a new week and leave the given one alone, which React
 * state relies on. The describing ones must cope with half-typed times, so they check the format
 * before comparing.
 */
import { HHMM_REGEX, type OpeningHours, parseOpeningHours, type TimeWindow } from './openingHours';

export type Week = OpeningHours['weekly'];
export type Day = keyof Week;

/**
 * Adjacent days must stay adjacent here, as `neighbour` steps through this list. It starts on
 * Monday, unlike `DAY_KEYS`.
 */
export const DAY_ORDER: readonly Day[] = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];

export const DAY_LABEL: Record<Day, string> = {
  mon: 'Lunes',
  tue: 'Martes',
  wed: 'Miércoles',
  thu: 'Jueves',
  fri: 'Viernes',
  sat: 'Sábado',
  sun: 'Domingo',
};

/**
 * Its lists are shared by the weeks seeded from it, so they must be replaced and never pushed
 * into.
 */
export const EMPTY_WEEKLY: Week = {
  mon: [],
  tue: [],
  wed: [],
  thu: [],
  fri: [],
  sat: [],
  sun: [],
};

const DAY_WINDOW: TimeWindow = { open: '09:00', close: '18:00' };
export const NIGHT_WINDOW: TimeWindow = { open: '20:00', close: '02:00' };

/**
 * A missing or invalid document adds nothing, which leaves seven empty days.
 */
export const seedWeeklyFromBranch = (stored: unknown): Week => ({
  ...EMPTY_WEEKLY,
  ...parseOpeningHours(stored)?.weekly,
});

const withDay = (week: Week, day: Day, windows: TimeWindow[]): Week => ({
  ...week,
  [day]: windows,
});

/**
 * The window goes last, without sorting, so existing indexes stay valid. The template is copied to
 * keep the constants from being shared between windows.
 */
export const addWindow = (week: Week, day: Day, template = DAY_WINDOW) =>
  withDay(week, day, [...week[day], { ...template }]);

export const removeWindow = (week: Week, day: Day, index: number) =>
  withDay(
    week,
    day,
    week[day].filter((_, position) => position !== index),
  );

export const setWindow = (week: Week, day: Day, index: number, change: Partial<TimeWindow>) =>
  withDay(
    week,
    day,
    week[day].map((window, position) => (position === index ? { ...window, ...change } : window)),
  );

/** A week without a window limits nothing; the two kinds differ in whether somebody stored it. */
type HoursMeaning = 'con-horario' | 'cerrada-siempre' | 'sin-horario';

export function openingHoursMeaning(week: Week, stored: unknown): HoursMeaning {
  // One window on any day is enough, even if its times are still incomplete.
  if (DAY_ORDER.some((day) => week[day].length > 0)) return 'con-horario';
  return parseOpeningHours(stored) ? 'cerrada-siempre' : 'sin-horario';
}

/**
 * Wraps at both ends: after Sunday, 7 % 7 gives 0, Monday; before Monday, -1 stays -1, which `at`
 * reads as the last entry, Sunday.
 */
const neighbour = (day: Day, step: 1 | -1) =>
  DAY_ORDER.at((DAY_ORDER.indexOf(day) + step) % DAY_ORDER.length) ?? day;

export const isTime = (text: string) => HHMM_REGEX.test(text);

const isValid = ({ open, close }: TimeWindow) => isTime(open) && isTime(close);

/**
 * Times with two-digit hours sort as text just as they do by the clock: "02:00" comes before
 * "20:00", so that window ends the next day. Equal times cross too and last 24 hours. A close of
 * "24:00" sorts after the earlier openings, which is why `closingDay` asks for it separately.
 */
const crossesMidnight = (window: TimeWindow) => isValid(window) && window.close <= window.open;

const isAllDay = ({ open, close }: TimeWindow) => open === close;

/** The day on whose clock a window of this day closes. */
export const closingDay = (day: Day, window: TimeWindow) =>
  crossesMidnight(window) || window.close === '24:00' ? neighbour(day, 1) : day;

/** "Viernes 20:00 → Sábado 02:00"; null while a time is being typed. */
export function windowSummary(day: Day, window: TimeWindow): string | null {
  if (!isValid(window)) return null;
  // The closing day already names the next day, so its midnight is written as 00:00.
  const close = window.close === '24:00' ? '00:00' : window.close;
  const span = `${DAY_LABEL[day]} ${window.open} → ${DAY_LABEL[closingDay(day, window)]} ${close}`;
  return isAllDay(window) ? `${span} · Turno de 24 horas` : span;
}

/** What of the night before still goes on in the morning of this day. */
export function carryoverDescriptions(week: Week, day: Day): string[] {
  const before = neighbour(day, -1);
  return week[before]
    .filter((window) => crossesMidnight(window) && window.close !== '00:00')
    .map(
      ({ close }) => `Hasta las ${close}, continúa el turno de ${DAY_LABEL[before].toLowerCase()}`,
    );
}
