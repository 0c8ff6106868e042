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

/** The present time by the clock that dates orders, jobs and reservations. */
export const serviceNow = (): number => onServiceClock(Date.now());
