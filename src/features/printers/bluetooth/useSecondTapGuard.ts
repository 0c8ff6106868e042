import { useEffect, useState } from 'react';

const SECOND_TAP_MS = 400;

/**
 * Answers whether the rows have stood still long enough to take taps: the second of two quick ones
 * isn't for the row that has moved under the finger.
 */
export function useSecondTapGuard(rows: string) {
  const [settled, setSettled] = useState(rows);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(rows), SECOND_TAP_MS);
    return () => clearTimeout(timer);
  }, [rows]);
  return settled === rows;
}
