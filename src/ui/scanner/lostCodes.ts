let listener: (() => void) | null = null;

/** Hears of codes that were scanned into a field. Without a listener, fields keep what is scanned. */
export function onLostCode(hear: () => void) {
  listener = hear;
  return () => {
    if (listener === hear) listener = null;
  };
}

/** Answers whether anybody has heard of it. */
export function tellLostCode() {
  listener?.();
  return listener !== null;
}
