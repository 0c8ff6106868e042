/*
 * Makes a separate JavaScript context, takes out of it what Hermes lacks, and gives it timers that
 * run on Node's event loop. Timeouts, intervals and frames share one counter and one map, so one
 * function clears them all. Callbacks pass through a guard that drops them once the engine has
 * ended and hands what they throw to the failure callback. An ended engine can't be started again.
 */
import { type Context, createContext, runInContext } from 'node:vm';

/** Node.js knows more than Hermes, which no package brings in a form that runs here. */
const ONLY_HERMES = `
globalThis.global = globalThis;
delete globalThis.WebAssembly;
for (const name of ['Segmenter', 'ListFormat', 'RelativeTimeFormat', 'PluralRules', 'DisplayNames']) {
  delete Intl[name];
}
for (const name of ['union', 'intersection', 'difference', 'symmetricDifference', 'isSubsetOf',
  'isSupersetOf', 'isDisjointFrom']) delete Set.prototype[name];
for (const name of ['map', 'filter', 'take', 'drop', 'flatMap', 'reduce', 'toArray', 'forEach', 'some',
  'every', 'find']) delete globalThis.Iterator?.prototype[name];
delete Object.groupBy;
delete Map.groupBy;
delete Array.fromAsync;
delete Promise.withResolvers;
delete Promise.try;
globalThis.HermesInternal = {
  getRuntimeProperties: () => ({ 'OSS Release Version': '1.0', Build: 'Release' }),
  hasPromise: () => true,
  enablePromiseRejectionTracker() {},
  hasToStringBug: () => false,
  ttiReached() {},
  ttrcReached() {},
};
`;

export type Engine = {
  globals: Context;
  later: (run: () => void, ms?: number) => void;
  isRunning: () => boolean;
  /** Nothing that was waiting runs any more. */
  end: () => void;
};

/** An empty JavaScript engine whose clocks stop with the app's process. */
export function startEngine(onFailure: (failure: unknown) => void): Engine {
  const timers = new Map<number, NodeJS.Timeout>();
  let lastTimer = 0;
  let isRunning = true;

  const guarded = (run: () => void) => () => {
    // Asked when the callback runs, not when it is queued: a microtask can't be cancelled, so one
    // that was waiting at the end still comes by here and must do nothing.
    if (!isRunning) return;
    try {
      run();
    } catch (failure) {
      onFailure(failure);
    }
  };
  type Callback = (...values: unknown[]) => void;
  function setTimer(callback: Callback, ms = 0, ...values: unknown[]) {
    lastTimer += 1;
    // Kept apart from the counter, which may have moved on by the time the timer fires and removes
    // itself from the map.
    const id = lastTimer;
    const run = () => {
      timers.delete(id);
      callback(...values);
    };
    // After the end the caller still gets an id, but nothing is scheduled under it.
    if (isRunning) timers.set(id, setTimeout(guarded(run), ms));
    return id;
  }
  function setRepeating(callback: Callback, ms = 0) {
    lastTimer += 1;
    if (isRunning) timers.set(lastTimer, setInterval(guarded(callback), ms));
    return lastTimer;
  }
  function clearTimer(id: number) {
    // Node's clearTimeout stops intervals as well, and ignores the undefined that an unknown id
    // gives.
    clearTimeout(timers.get(id));
    timers.delete(id);
  }

  const globals = createContext({
    TextEncoder,
    atob,
    btoa,
    nativePerformanceNow: () => performance.now(),
    queueMicrotask: (run: () => void) => queueMicrotask(guarded(run)),
    setTimeout: setTimer,
    clearTimeout: clearTimer,
    setInterval: setRepeating,
    clearInterval: clearTimer,
    setImmediate: (callback: Callback, ...values: unknown[]) => setTimer(callback, 0, ...values),
    clearImmediate: clearTimer,
    // 16 ms is about one frame at 60 per second. The callback gets its time from the same clock as
    // nativePerformanceNow.
    requestAnimationFrame: (draw: (now: number) => void) =>
      setTimer(() => draw(performance.now()), 16),
    cancelAnimationFrame: clearTimer,
  });
  // Changes the context's own built-ins, not those of the test process, and has to come before the
  // app's code looks for them.
  runInContext(ONLY_HERMES, globals);

  return {
    globals,
    later: setTimer,
    isRunning: () => isRunning,
    end() {
      isRunning = false;
      for (const timer of timers.values()) clearTimeout(timer);
    },
  };
}
