const DELAY_MS = 250;

/**
 * Turns a burst of events into one call. The first event starts the delay and later ones join it, so
 * that a steady stream doesn't put the call off for ever.
 */
export function coalesce(call: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    request() {
      timer ??= setTimeout(() => {
        timer = undefined;
        call();
      }, DELAY_MS);
    },
    cancel() {
      clearTimeout(timer);
      timer = undefined;
    },
  };
}
