import { useEffect, useState } from 'react';
import { onceDrawn } from './onceDrawn';

/** Longer than the time between two quick taps. */
const SETTLE_MS = 450;

/** While true, a tap may still be meant for what stood there before. */
export function useChangedJustNow(value: unknown, settleMs = SETTLE_MS) {
  const [seen, setSeen] = useState({ value, isSettled: true });
  // What is back to what it was has changed, too: a quick answer ends a wait that hardly began.
  if (!Object.is(seen.value, value)) setSeen({ value, isSettled: false });
  useEffect(() => {
    if (seen.isSettled) return;
    let timer: ReturnType<typeof setTimeout>;
    const leave = onceDrawn(() => {
      timer = setTimeout(() => setSeen({ value: seen.value, isSettled: true }), settleMs);
    });
    return () => {
      leave();
      clearTimeout(timer);
    };
  }, [seen, settleMs]);
  return !seen.isSettled || !Object.is(seen.value, value);
}
