import { steadyNow } from '@/core/dates/deviceClock';
import { mayPassLater } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { onClearUser } from '@/core/session/clearUserHooks';

const AGAIN_AFTER_MS = 15_000;
/** By then a gate has long given up, and a service that was restarted has done what it had begun. */
export const STRAGGLER_MS = 60_000;

const openedAt = steadyNow();
/** Somebody may have closed the app over the same write, of which it knows nothing any more. */
const isJustOpened = () => steadyNow() - openedAt < STRAGGLER_MS;

type Look = {
  /** Answers with what there is to say, once somebody could look. */
  look: () => Promise<(() => unknown) | null>;
  timer?: ReturnType<typeof setTimeout>;
};

/** Looks that have failed so far, by target. */
const waiting = new Map<string, Look>();

let signOuts = 0;

// After a sign-out nobody may look any more.
onClearUser(() => {
  signOuts++;
  for (const { timer } of waiting.values()) clearTimeout(timer);
  waiting.clear();
});

type When = {
  /** Until it has come to rest. */
  restMs?: number;
  /** An earlier attempt had no answer, and may arrive after the one that had. */
  hasStraggler?: boolean;
};

/** Looks for what a write has left behind; while the line is broken, again and again. */
export async function lookLater(
  target: string,
  look: Look['look'],
  { restMs = 0, hasStraggler = false }: When = {},
) {
  const mayFollow = hasStraggler || isJustOpened();
  const before = signOuts;
  await lookAfter(target, look, restMs);
  const isSignedOut = signOuts !== before;
  if (mayFollow && !isSignedOut && !waiting.has(target))
    await lookAfter(target, look, STRAGGLER_MS);
}

/** The first look has failed already, or would be too early. */
export function lookOnceBack(target: string, look: Look['look']) {
  clearTimeout(waiting.get(target)?.timer);
  waiting.set(target, { look, timer: lookAgain(target) });
}

/** A device that has slept or was without network for longer would take for late what a colleague wanted since. */
const LOOKS_UNTIL_MS = 5 * 60_000;

/** Looks now and then, until nothing can arrive any more. */
export function keepLooking(target: string, look: () => Promise<void>) {
  const startedAt = steadyNow();
  const endsAt = startedAt + STRAGGLER_MS;
  const lookSoon = () =>
    lookOnceBack(target, async () => {
      if (steadyNow() - startedAt > LOOKS_UNTIL_MS) return null;
      await look();
      if (steadyNow() < endsAt) lookSoon();
      return null;
    });
  lookSoon();
}

const lookAgain = (target: string) => setTimeout(() => void lookOrWait(target), AGAIN_AFTER_MS);

async function lookAfter(target: string, look: Look['look'], restMs: number) {
  const waited: Look = { look };
  waiting.set(target, waited);
  if (restMs > 0) {
    await new Promise<void>((goOn) => {
      waited.timer = setTimeout(goOn, restMs);
    });
    if (waiting.get(target) !== waited) return;
  }
  if (!(await lookOrWait(target))) addToast(NOT_SEEN);
}

async function lookOrWait(target: string): Promise<boolean> {
  try {
    await finishLook(target);
  } catch (error) {
    const waited = waiting.get(target);
    if (waited && mayPassLater(error)) {
      waited.timer = lookAgain(target);
      return false;
    }
    waiting.delete(target);
  }
  return true;
}

/** At once, before the next write to a target, which would otherwise pass for a double of the last one. */
export async function finishLook(target: string) {
  const waited = waiting.get(target);
  const say = await waited?.look();
  if (!waited || waiting.get(target) !== waited) return;
  clearTimeout(waited.timer);
  waiting.delete(target);
  say?.();
}

const NOT_SEEN = {
  title: 'Quedó registrado, sin comprobar',
  description:
    'Se cortó la conexión, y no pudimos ver si quedó una sola vez. Lo revisamos apenas vuelva y te avisamos si se duplicó.',
  color: 'warning',
  dedupeKey: 'unseen-write',
} as const;
