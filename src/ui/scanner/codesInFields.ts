/** `at` is the time of its Enter, in milliseconds. */
type Hear = (code: string, at: number) => void;

let listener: Hear | null = null;

/** Hears of codes that were scanned into a field. Without a listener, fields keep what is scanned. */
export function onCodeInField(hear: Hear) {
  listener = hear;
  return () => {
    if (listener === hear) listener = null;
  };
}

/** Answers whether anybody takes the code. */
export function handOverCode(code: string, at: number) {
  listener?.(code, at);
  return listener !== null;
}
