import { formatDuration, shownAgainAt, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { isoToWallParts } from '@/domain/room/reservations/wallClock';

const MINUTE_MS = 60_000;

const HALF_HOURS = Array.from({ length: 32 }, (_, index) => {
  const hour = String(8 + Math.floor(index / 2)).padStart(2, '0');
  return `${hour}:${index % 2 ? '30' : '00'}`;
});

type WallTime = { date: string; time: string };

type Notice = {
  /** In milliseconds since the epoch. */
  now: number;
  leadMinutes: number;
  zone: string;
};

type TimeQuestion = Notice & {
  /** "YYYY-MM-DD". */
  date: string;
  /** A start that holds although it may be past or between the half hours. */
  given?: WallTime;
};

const earliestStart = ({ now, leadMinutes }: Notice) =>
  Math.ceil(now / MINUTE_MS + Math.max(0, leadMinutes)) * MINUTE_MS;

/** The times at which a party may still come on a day. */
export function buildTimeOptions({ date, given, ...notice }: TimeQuestion) {
  const first = isoToWallParts(new Date(earliestStart(notice)).toISOString(), notice.zone);
  const times = HALF_HOURS.filter((time) => `${date} ${time}` >= `${first.date} ${first.time}`);
  if (given?.date === date && !times.includes(given.time)) times.push(given.time);
  return times.sort().map((time) => ({ value: time, label: time }));
}

/** In the night when the clocks go back, 23:30 comes twice: where the first is too early, the second is meant. */
export function startAtTime({ date, time }: WallTime, notice: Notice): string {
  const first = zonedWallTimeToUtcIso(date, time, notice.zone);
  const again = shownAgainAt(Date.parse(first), notice.zone);
  const isTooEarly = Date.parse(first) < earliestStart(notice);
  return again !== null && isTooEarly ? new Date(again).toISOString() : first;
}

const DURATIONS = [60, 90, 120, 180];

/** How long a party may stay, in minutes. The length of the branch's own slots is among them. */
export const buildDurationOptions = (slotMinutes = 0) =>
  [...new Set([...DURATIONS, ...(slotMinutes > 0 ? [slotMinutes] : [])])]
    .sort((a, b) => a - b)
    .map((minutes) => ({ value: String(minutes), label: formatDuration(minutes) }));
