import { steadyNow } from '@/core/dates/deviceClock';

/** A camera sees a code for as long as it is held there, and a busy device answers a press after the next one. */
const REPEAT_WINDOW_MS = { seen: 1500, typed: 400 };

/**
 * Lets one code through at a time. A code held before the camera comes through again only when
 * 1.5 s have passed since it was last let through, not since it was last seen. Answers false while
 * another one is handled: whoever has typed one still has to send it.
 */
export function createCodeGate() {
  let last: { code: string; at: number } | undefined;
  let isBusy = false;
  return async function pass(
    code: string,
    handle: (code: string) => Promise<void>,
    origin: keyof typeof REPEAT_WINDOW_MS = 'seen',
  ): Promise<boolean> {
    if (isBusy) return false;
    const now = steadyNow();
    if (code === last?.code && now - last.at < REPEAT_WINDOW_MS[origin]) return true;
    last = { code, at: now };
    isBusy = true;
    try {
      await handle(code);
    } finally {
      isBusy = false;
    }
    return true;
  };
}
