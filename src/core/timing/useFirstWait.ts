import { useState } from 'react';
import { useLasts } from './useLasts';

const PATIENCE_MS = 2500;

/**
 * Whether a screen still waits for what belongs on it from the start. Whoever works there already isn't made to wait
 * when that is read again.
 */
export function useFirstWait(isReading: boolean): boolean {
  const isSlow = useLasts(isReading, PATIENCE_MS);
  const [isOver, setOver] = useState(false);
  const isWaiting = isReading && !isSlow && !isOver;
  if (!isWaiting && !isOver) setOver(true);
  return isWaiting;
}
