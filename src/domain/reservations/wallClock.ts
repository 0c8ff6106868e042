/*
 * Times as the device's clock shows them, "2026-05-01T23:30": what people choose in a form, before it
 * becomes an instant.
 */

const MINUTE_MS = 60_000;

export const combineWallClock = (date: string, time: string) => `${date}T${time}`;

export const wallClockToIso = (wallClock: string) => new Date(wallClock).toISOString();

/** What the clock shows at the end: in the night of a clock change more or less time has passed. */
export function addMinutesToWallClock(wallClock: string, minutes: number): string {
  const time = new Date(wallClock);
  time.setMinutes(time.getMinutes() + minutes);
  return wallClockAt(time);
}

export function isoToWallParts(instant: string) {
  const [date = '', time = ''] = wallClockAt(new Date(instant)).split('T');
  return { date, time };
}

export const durationMinutes = (startAt: string, endAt: string) =>
  Math.max(0, Math.round((Date.parse(endAt) - Date.parse(startAt)) / MINUTE_MS));

function wallClockAt(time: Date) {
  const [month, day, hour, minute] = [
    time.getMonth() + 1,
    time.getDate(),
    time.getHours(),
    time.getMinutes(),
  ].map((part) => String(part).padStart(2, '0'));
  return `${time.getFullYear()}-${month}-${day}T${hour}:${minute}`;
}
