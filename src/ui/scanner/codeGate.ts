import { steadyNow } from '@/core/dates/deviceClock';

const REPEAT_WINDOW_MS = 1500;

/**
 * Lets one code through at a time. A code held before the camera comes through again only when
 * 1.5 s have passed since it was last let through, not since it was last seen.
 */
export function createCodeGate() {
  let last: { code: string; at: number } | undefined;
  let isBusy = false;
  return async function pass(code: string, handle: (code: string) => Promise<void>) {
    const now = steadyNow();
    const isRepeated = code === last?.code && now - last.at < REPEAT_WINDOW_MS;
    if (isBusy || isRepeated) return;
    last = { code, at: now };
    isBusy = true;
    try {
      await handle(code);
    } finally {
      isBusy = false;
    }
  };
}
