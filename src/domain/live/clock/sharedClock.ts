const TICK_MS = 1000;

type Listener = (now: number) => void;

const listeners = new Set<Listener>();
let timer: ReturnType<typeof setInterval> | null = null;
let lastTick = 0;

/** One timer for every clock on screen: it runs while anybody listens, and all advance together. */
export function subscribeToClock(listener: Listener): () => void {
  listeners.add(listener);
  timer ??= start();
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0 || !timer) return;
    clearInterval(timer);
    timer = null;
  };
}

/** The time of the last tick, or the present one while the clock stands still. */
export const clockTime = () => (timer ? lastTick : Date.now());

export const clockDebugState = () => ({ listeners: listeners.size, running: timer !== null });

function start() {
  lastTick = Date.now();
  return setInterval(() => {
    lastTick = Date.now();
    for (const listener of listeners) listener(lastTick);
  }, TICK_MS);
}
