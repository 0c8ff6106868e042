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
/** As exactly as that, people put a clock right. */
const BY_HAND_MS = 60_000;
/** Less than that is no jump. */
const JUMP_MS = 2000;
const LOOK_EVERY_MS = 1000;

/** How far the clock went ahead, and what it showed until then. */
export type Jump = { by: number; from: number };

/** By how much the clock was set, which jump ahead that has undone, and whether it was put right. */
type Listener = (change: number, undone: Jump, isRight: boolean) => void;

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
/** How far it runs ahead, as far as anybody knows. */
let wrongBy = 0;

const NO_JUMP: Jump = { by: 0, from: 0 };
/** The last one: it shows as a setting once it is undone. */
let jump = NO_JUMP;

/**
 * The jump ahead that a change takes back. The clock may have been some minutes off before, too, and nobody sets one
 * back by as long as the device has just slept.
 */
export const jumpUndoneBy = (change: number): Jump =>
  Math.abs(jump.by + change) < jump.by / 10 ? jump : NO_JUMP;

/** Tells the listeners if the clock was certainly set since the last look. */
export function lookAtClock(): void {
  const shown = shownAtStart();
  const change = shown - latest;
  latest = shown;
  const undone = jumpUndoneBy(change);
  const isAhead = change > JUMP_MS;
  // A device that has slept for about as long as its clock was slow looks the same.
  const tolerance = isAhead ? Math.min(Math.abs(wrongBy) / 20, BY_HAND_MS) : BY_HAND_MS;
  const isRight = Math.abs(wrongBy + change + undone.by) < tolerance;
  if (change > -NOISE_MS && change < NOBODY_SLEEPS_MS && !(isAhead && isRight)) {
    if (isAhead) jump = { by: change, from: Date.now() - change };
    return;
  }
  jump = NO_JUMP;
  setBy += change;
  wrongBy = isRight || change > 0 ? 0 : wrongBy + change + undone.by;
  for (const listener of listeners) listener(change, undone, isRight);
}

/** For whoever has heard the right time: the clock runs so much ahead of it. */
export function noteWrongClock(by: number): void {
  wrongBy = by;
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
