import { useEffect, useState } from 'react';

/** Longer than the time between two quick taps. */
const SETTLE_MS = 450;

/** While true, a tap may still be meant for what stood there before. */
export function useChangedJustNow(value: unknown, settleMs = SETTLE_MS) {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), settleMs);
    return () => clearTimeout(timer);
  }, [value, settleMs]);
  return settled !== value;
}
