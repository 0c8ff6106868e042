/*
 * People and time syncs set a device's clock while the app runs. The time since its start can't be set: a clock that
 * goes back against that was changed. One that goes ahead may have been changed, too, or the device has slept, when
 * the other one stands still.
 */

/** A look at both takes less, unless the device did something else in between. */
const LOOK_MS = 5;
/** They never agree quite. */
const NOISE_MS = 50;
/** More than a device sleeps with the app open. */
const NOBODY_SLEEPS_MS = 30 * 24 * 3_600_000;
/** As exactly as that, nobody sleeps for as long as the clock was set back before. */
const PUT_RIGHT_MS = 2000;
const LOOK_EVERY_MS = 1000;

/** By how much the clock was set. What it showed before `wrongSince` was right, and still is. */
type Listener = (change: number, wrongSince: number) => void;

const listeners = new Set<Listener>();

/** What the device's clock would have shown when the app started. */
function shownAtStart(): number {
  const running = performance.now();
  const shown = Date.now();
  return performance.now() - running < LOOK_MS ? shown - running : shownAtStart();
}

let latest = shownAtStart();

/** By how much the clock was set since the start, as far as that is certain. */
let setBy = 0;
let lastSetBy = 0;

const NO_JUMP = { by: 0, from: 0 };
/** How the clock last went ahead: that shows as a setting once it is put right. */
let jump = NO_JUMP;

/** Tells the listeners if the clock was certainly set since the last look. */
export function lookAtClock(): void {
  const shown = shownAtStart();
  const change = shown - latest;
  latest = shown;
  const isPutRight = change > PUT_RIGHT_MS && Math.abs(change + lastSetBy) < PUT_RIGHT_MS;
  if (change > -NOISE_MS && change < NOBODY_SLEEPS_MS && !isPutRight) {
    if (change > PUT_RIGHT_MS) jump = { by: change, from: Date.now() - change };
    return;
  }
  const wrongSince = Math.abs(change + jump.by) < PUT_RIGHT_MS ? jump.from : 0;
  jump = NO_JUMP;
  setBy += change;
  lastSetBy = change;
  for (const listener of listeners) listener(change, wrongSince);
}

/** For ages that this start of the app measures itself, also over a sleep. */
export function steadyNow(): number {
  lookAtClock();
  return Date.now() - setBy;
}

/** Hears by how many milliseconds the device's clock was set, back where they are negative. */
export function onClockSet(listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** For start-up: notices it also while nobody asks for the time. */
export function watchClock(): () => void {
  const timer = setInterval(lookAtClock, LOOK_EVERY_MS);
  return () => clearInterval(timer);
}
