/*
 * Answers true once `isSo` has held without a break for the given time.
 */
import { useEffect, useState } from 'react';

/** Whether something has been so for that long. */
export function useLasts(isSo: boolean, milliseconds: number): boolean {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isSo) return;
    const timer = setTimeout(() => setLong(true), milliseconds);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [isSo, milliseconds]);
  // The cleanup resets `isLong` only after a render, which `isSo` covers here.
  return isSo && isLong;
}
