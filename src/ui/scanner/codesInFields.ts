/** `at` is the time of its Enter, in milliseconds. */
type Hear = (code: string, at: number) => void;

const listeners: Hear[] = [];

/** Hears of codes that were scanned into a field, until somebody else does. Without a listener, fields keep them. */
export function onCodeInField(hear: Hear) {
  listeners.push(hear);
  return () => void listeners.splice(listeners.indexOf(hear), 1);
}

/** Answers whether anybody takes the code. */
export function handOverCode(code: string, at: number) {
  listeners.at(-1)?.(code, at);
  return listeners.length > 0;
}
