import { jumpUndoneBy, lookAtClock, noteWrongClock, onClockSet } from './deviceClock';

/** Seconds are the way of an answer, and harm nobody. */
const TOLERANCE_MS = 60_000;

/** How far the clock of this device runs ahead. */
let ahead = 0;

const shownNow = () => Date.now() - ahead;

/** The service's time as the service itself has told it last, and how long the app was running then. */
let told: { time: number; running: number } | null = null;

/** From when on only the device's own clock has told the time. Null while the service does. */
let unsureSince: number | null = shownNow();

/** What was noted between two times was dated wrongly. */
type Correction = {
  from: number;
  to: number;
  by: number;
  /** The right time at which that was known. */
  knownAt: number;
};

const corrections: Correction[] = [];

/** It can't be earlier: the app has been running since. */
const earliest = () => (told ? told.time + performance.now() - told.running : Number.NaN);

onClockSet((by, undone, isRight) => {
  const shownBefore = shownNow() - by;
  const jumpedAt = onServiceClock(undone.from);
  if (isRight) ahead = 0;
  else if (told && by > 0) ahead += by;
  // The service's time goes on. Whoever only takes back what was set by mistake comes back to it.
  if (told) ahead += Math.min(0, shownNow() - earliest());
  const change = shownNow() - shownBefore;
  if (unsureSince === null || change === 0) return;
  // Of two times that only the device knows, the later setting counts.
  const from = Math.max(unsureSince, jumpedAt);
  corrections.push({ from, to: shownBefore, by: change, knownAt: shownNow() });
  unsureSince += change + undone.by;
});

let askForTime = () => {};

/** For start-up: how to have the service answer anything, once its time is no longer certain. */
export const setTimeRequest = (ask: () => void) => {
  askForTime = ask;
};

/** Learns how wrong the clock is from something that the service has dated just now. */
export function compareClocks(datedAt: number): void {
  const shown = serviceNow();
  const wrongBy = shown - datedAt;
  if (Math.abs(wrongBy) > TOLERANCE_MS) {
    if (unsureSince !== null && unsureSince < shown) {
      const from = Math.max(unsureSince, onServiceClock(jumpUndoneBy(-wrongBy).from));
      corrections.push({ from, to: shown, by: -wrongBy, knownAt: datedAt });
    }
    ahead += wrongBy;
  }
  noteWrongClock(ahead);
  told = { time: shownNow(), running: performance.now() };
  unsureSince = null;
}

/** Whether the service has told its time since the start. */
export const hasServiceTold = () => told !== null;

/** What the service's clock showed at a time of this device. */
export const onServiceClock = (deviceTime: number): number => deviceTime - ahead;

/** The present time by the clock that dates orders, jobs and reservations. */
export function serviceNow(): number {
  lookAtClock();
  const now = shownNow();
  if (unsureSince !== null || !told || now - earliest() < TOLERANCE_MS) return now;
  // The device has slept, or its clock was set ahead: that shows once the service answers.
  unsureSince = now;
  askForTime();
  return now;
}

/**
 * A time that this start of the app has noted by the service's clock, by what is known of that now: after a flat
 * battery a device's clock begins years back, and what was sold a minute before it is put right isn't years old.
 */
export function asSetNow(noted: string): string {
  const time = Date.parse(noted);
  const asSet = timeAsSetNow(time);
  return asSet === time ? noted : new Date(asSet).toISOString();
}

/** `asSetNow` for a time in milliseconds. */
export function timeAsSetNow(noted: number): number {
  const now = serviceNow();
  let time = noted;
  for (const { from, to, by, knownAt } of corrections) {
    // What was noted since is right, though the wrong clock had shown that time, too.
    if (time >= from && time <= to && (time < knownAt || time > now)) time += by;
  }
  return time;
}
