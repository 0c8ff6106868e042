import { formatDuration } from '@/core/dates/dates';
import { isoToWallParts } from '@/domain/room/reservations/wallClock';

const MINUTE_MS = 60_000;

const HALF_HOURS = Array.from({ length: 32 }, (_, index) => {
  const hour = String(8 + Math.floor(index / 2)).padStart(2, '0');
  return `${hour}:${index % 2 ? '30' : '00'}`;
});

type WallTime = { date: string; time: string };

type TimeQuestion = {
  /** "YYYY-MM-DD". */
  date: string;
  /** In milliseconds since the epoch. */
  now: number;
  leadMinutes: number;
  zone: string;
  /** A start that holds although it may be past or between the half hours. */
  given?: WallTime;
};

/** The times at which a party may still come on a day. */
export function buildTimeOptions({ date, now, leadMinutes, zone, given }: TimeQuestion) {
  const earliest = Math.ceil(now / MINUTE_MS + Math.max(0, leadMinutes)) * MINUTE_MS;
  const first = isoToWallParts(new Date(earliest).toISOString(), zone);
  const times = HALF_HOURS.filter((time) => `${date} ${time}` >= `${first.date} ${first.time}`);
  if (given?.date === date && !times.includes(given.time)) times.push(given.time);
  return times.sort().map((time) => ({ value: time, label: time }));
}

const DURATIONS = [60, 90, 120, 180];

/** How long a party may stay, in minutes. The length of the branch's own slots is among them. */
export const buildDurationOptions = (slotMinutes = 0) =>
  [...new Set([...DURATIONS, ...(slotMinutes > 0 ? [slotMinutes] : [])])]
    .sort((a, b) => a - b)
    .map((minutes) => ({ value: String(minutes), label: formatDuration(minutes) }));
