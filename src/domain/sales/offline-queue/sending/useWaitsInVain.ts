import { useEffect } from 'react';
import { useLasts } from '@/core/timing/useLasts';
import { checkService, useIsOnline } from './offlineQueue';

/** With a moment to draw it, people know within three seconds. */
const PATIENCE_MS = 2500;

/**
 * Whether people would wait for an answer that doesn't come: at once where the service is known to be
 * silent. The reading goes on, and its answer is shown all the same.
 */
export function useWaitsInVain(isWaiting: boolean): boolean {
  const isOnline = useIsOnline();
  const isLong = useLasts(isWaiting, PATIENCE_MS);
  useEffect(() => {
    // Whoever asks next should know at once.
    if (isLong) void checkService();
  }, [isLong]);
  return isWaiting && (isLong || !isOnline);
}
