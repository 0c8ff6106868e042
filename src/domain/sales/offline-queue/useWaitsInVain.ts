import { useEffect, useState } from 'react';
import { checkService, useIsOnline } from './offlineQueue';

/** With a moment to draw it, people know within three seconds. */
const PATIENCE_MS = 2500;

/**
 * Whether people would wait for an answer that doesn't come: at once where the service is known to be
 * silent. The reading goes on, and its answer is shown all the same.
 */
export function useWaitsInVain(isWaiting: boolean): boolean {
  const isOnline = useIsOnline();
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => {
      setLong(true);
      // Whoever asks next should know at once.
      void checkService();
    }, PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [isWaiting]);
  return isWaiting && (isLong || !isOnline);
}
