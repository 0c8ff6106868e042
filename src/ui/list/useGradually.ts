import { startTransition, useEffect, useState } from 'react';

/** As many as fit on a phone. */
const STEP = 8;

/**
 * How many rows of a list to draw, in places that scroll but have no list of their own: those in sight
 * at once, and the rest little by little while people already use them.
 */
export function useGradually(count: number) {
  const [drawn, setDrawn] = useState(STEP);
  const isComplete = drawn >= count;
  useEffect(() => {
    if (isComplete) return;
    const timer = setTimeout(() => startTransition(() => setDrawn(drawn + STEP)), 100);
    return () => clearTimeout(timer);
  }, [drawn, isComplete]);
  return Math.min(drawn, count);
}
