import { offsetAt } from '@/core/dates/dates';

const MINUTE_MS = 60_000;

/** What a zone's clocks show at an instant. Without a zone, those of the device. */
export function isoToWallParts(instant: string, zone?: string | null) {
  const time = Date.parse(instant);
  const wallTime = new Date(time + offsetAt(time, zone)).toISOString();
  return { date: wallTime.slice(0, 10), time: wallTime.slice(11, 16) };
}

export const addMinutes = (instant: string, minutes: number) =>
  new Date(Date.parse(instant) + minutes * MINUTE_MS).toISOString();

export const durationMinutes = (startAt: string, endAt: string) =>
  Math.max(0, Math.round((Date.parse(endAt) - Date.parse(startAt)) / MINUTE_MS));
