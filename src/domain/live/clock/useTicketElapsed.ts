import { useSyncExternalStore } from 'react';
import { elapsedSeconds } from './elapsedSeconds';
import { clockTime, subscribeToClock } from './sharedClock';

/** The seconds since a timestamp, kept current: whoever asks is drawn again every second. */
export const useTicketElapsed = (since: string) =>
  useSyncExternalStore(subscribeToClock, () => elapsedSeconds(since, clockTime()));
