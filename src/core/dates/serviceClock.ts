/** Seconds are the way of an answer, and harm nobody. */
const TOLERANCE_MS = 60_000;

/** How far the clock of this device runs ahead. */
let ahead = 0;

/** Learns how wrong the clock is from something that the service has dated just now. */
export function compareClocks(datedAt: number): void {
  const difference = Date.now() - datedAt;
  ahead = Math.abs(difference) > TOLERANCE_MS ? difference : 0;
}

/** What the service's clock showed at a time of this device. */
export const onServiceClock = (deviceTime: number): number => deviceTime - ahead;

/** The reverse, for what this device compares with its own clock: a wrong one made the latest orders days old. */
export const onDeviceClock = (datedAt: string): string =>
  new Date(Date.parse(datedAt) + ahead).toISOString();

/** The present time by the clock that dates orders, jobs and reservations. */
export const serviceNow = (): number => onServiceClock(Date.now());

/** More than a device sleeps with the app open. */
const NOBODY_SLEEPS_MS = 30 * 24 * 3_600_000;

/** When this start of the app began, by the device's clock as it was set then. */
const startedAt = Date.now() - performance.now();

/**
 * A time that this device has noted, by its clock as it is set now. After a flat battery the clock begins years back,
 * and is put right as soon as there is a network: what was sold a minute before isn't years old.
 */
export function asSetNow(noted: string): string {
  const running = performance.now();
  const correction = Date.now() - running - startedAt;
  if (Math.abs(correction) < NOBODY_SLEEPS_MS) return noted;
  const time = Date.parse(noted);
  const isOfThisStart = time >= startedAt && time <= startedAt + running;
  return isOfThisStart ? new Date(time + correction).toISOString() : noted;
}
