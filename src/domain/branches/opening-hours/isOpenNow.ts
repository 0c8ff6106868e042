import { offsetAt } from '@/core/dates/dates';
import { DAY_KEYS, type OpeningHours, parseOpeningHours, type TimeWindow } from './openingHours';

const MINUTE_MS = 60_000;
const DAY_MINUTES = 24 * 60;
const DAY_MS = DAY_MINUTES * MINUTE_MS;
/** How far ahead the next opening is looked for. */
const SEARCH_DAYS = 8;

type BranchHours = {
  /** False once somebody has closed the branch by hand. */
  isOpen?: boolean;
  openingHoursJson?: unknown;
  timeZone?: string | null;
};

export type OpenState = {
  open: boolean;
  reason: 'manual_closed' | 'no_schedule' | 'open' | 'outside_hours';
  nextCloseAt?: Date;
  nextOpenAt?: Date;
};

/** A branch without any opening hours is open. */
export function isOpenNow(branch: BranchHours, at: Date): OpenState {
  if (branch.isOpen === false) return { open: false, reason: 'manual_closed' };
  const hours = parseOpeningHours(branch.openingHoursJson);
  if (!hours || !hasWindows(hours)) return { open: true, reason: 'no_schedule' };

  const clock = at.getTime() + offsetAt(at.getTime(), branch.timeZone);
  const today = Math.floor(clock / DAY_MS) * DAY_MS;
  const now = Math.floor((clock - today) / MINUTE_MS);
  const instant = (minute: number) => toInstant(today + minute * MINUTE_MS, branch.timeZone);

  const closing = closingMinute(hours, today, now);
  if (closing !== undefined) return { open: true, reason: 'open', nextCloseAt: instant(closing) };
  const opening = openingMinute(hours, today, now);
  if (opening === undefined) return { open: false, reason: 'outside_hours' };
  return { open: false, reason: 'outside_hours', nextOpenAt: instant(opening) };
}

const hasWindows = ({ weekly, exceptions = [] }: OpeningHours) =>
  [...Object.values(weekly), ...exceptions.map(({ windows }) => windows)].some(
    (windows) => windows.length > 0,
  );

/** When the window that is open now closes, in minutes from today's midnight. */
function closingMinute(hours: OpeningHours, today: number, now: number) {
  for (const { open, close } of windowsOn(hours, today)) {
    if (close > open && now >= open && now < close) return close;
    if (close <= open && now >= open) return DAY_MINUTES + close;
  }
  return windowsOn(hours, today - DAY_MS).find(({ open, close }) => close <= open && now < close)
    ?.close;
}

/** The next opening, in minutes from today's midnight. */
function openingMinute(hours: OpeningHours, today: number, now: number) {
  for (let day = 0; day <= SEARCH_DAYS; day++) {
    const openings = windowsOn(hours, today + day * DAY_MS)
      .map(({ open }) => day * DAY_MINUTES + open)
      .filter((opening) => opening > now);
    if (openings.length > 0) return Math.min(...openings);
  }
  return undefined;
}

/** `date` is a calendar date, as its midnight in UTC. */
function windowsOn({ weekly, exceptions }: OpeningHours, date: number) {
  const day = new Date(date);
  const isoDate = day.toISOString().slice(0, 10);
  const exception = exceptions?.find((candidate) => candidate.date === isoDate);
  const key = DAY_KEYS[day.getUTCDay()] ?? 'sun';
  return (exception?.windows ?? weekly[key]).map(toMinutes);
}

const toMinutes = ({ open, close }: TimeWindow) => ({
  open: minuteOf(open),
  close: minuteOf(close),
});

const minuteOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** A time that the clocks skip is taken as if they hadn't moved yet, and never lies before the change. */
function toInstant(wallTime: number, zone: string | null | undefined) {
  const guess = wallTime - offsetAt(wallTime, zone);
  const instant = wallTime - offsetAt(guess, zone);
  const isSkipped = instant + offsetAt(instant, zone) !== wallTime;
  return new Date(isSkipped ? Math.max(guess, instant) : instant);
}
