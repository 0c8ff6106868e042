import { serviceNow } from '@/core/dates/serviceClock';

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
export const clockTime = () => (timer ? lastTick : serviceNow());

export const clockDebugState = () => ({ listeners: listeners.size, running: timer !== null });

function start() {
  lastTick = serviceNow();
  return setInterval(() => {
    lastTick = serviceNow();
    for (const listener of listeners) listener(lastTick);
  }, TICK_MS);
}
