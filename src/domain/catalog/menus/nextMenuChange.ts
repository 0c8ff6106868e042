import type { Menu } from './types';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
/** Asked on the stroke, a server whose clock is a little behind would still name the menu before. */
const CLOCK_LAG_MS = 5_000;

/**
 * When another menu may be in force than at the given instant: on the clock's half hours, where plans begin
 * and end as a rule, and when one of the known slots does. Branches differ by whole hours, so only the
 * minutes count.
 */
export function nextMenuChange(menus: readonly Menu[], since: number): number {
  // The terminal sells on where a list comes without the slots.
  const slots = menus.flatMap(({ schedules }) => schedules ?? []);
  const edges = slots.flatMap(({ startMinute, endMinute }) => [startMinute, endMinute]);
  const waits = [0, 30, ...edges].map((minute) => {
    const wait = ((minute % 60) * MINUTE_MS + CLOCK_LAG_MS - (since % HOUR_MS) + HOUR_MS) % HOUR_MS;
    return wait || HOUR_MS;
  });
  return since + Math.min(...waits);
}
