import { useSyncExternalStore } from 'react';
import { clockTime, subscribeToClock } from './sharedClock';

const MINUTE_MS = 60_000;

/** The present time without its seconds: whoever asks is drawn again once a minute. */
export const useMinute = () =>
  useSyncExternalStore(subscribeToClock, () => Math.floor(clockTime() / MINUTE_MS) * MINUTE_MS);
