import type { Engine } from './engine';

type Worklet = { __closure?: Record<string, unknown> };
type AppFunction = { run: () => void };

/**
 * Stands in for the thread on which animations and gestures run. Nothing moves: every animation is over
 * at once, and what the app wants to do after it happens.
 */
export function createAnimations({ later }: Engine) {
  const finish = (job: unknown) => {
    for (const end of animationEnds(job)) {
      for (const wanted of Object.values(end.__closure ?? {})) {
        if (isAppFunction(wanted)) later(() => wanted.run());
      }
    }
  };
  const asItIs = (value: object) => value;
  return {
    worklets: answering({
      createSerializableWorklet: asItIs,
      createSerializableObject: asItIs,
      createSerializableArray: asItIs,
      createSerializableNonWorkletFunction: (run: () => void) => ({
        run,
        REANIMATED_MAGIC_KEY: true,
      }),
      scheduleOnUI: finish,
    }),
    reanimated: answering({ getSettledUpdates: () => [] }),
  };
}

const isAppFunction = (value: unknown): value is AppFunction =>
  typeof (value as AppFunction | null)?.run === 'function';

/** An animation keeps what follows it under this name. */
function animationEnds(job: unknown, seen = new Set<unknown>()): Worklet[] {
  if (typeof job !== 'object' || job === null || seen.has(job)) return [];
  seen.add(job);
  return Object.entries(job).flatMap(([name, value]) =>
    name === 'callback' && value ? [value as Worklet] : animationEnds(value, seen),
  );
}

/** Any other call gets an object that is good for nothing but being handed on. */
const answering = (known: Record<string, unknown>) =>
  new Proxy(known, {
    get: (calls, name: string) => calls[name] ?? (() => ({ REANIMATED_MAGIC_KEY: true })),
  });
