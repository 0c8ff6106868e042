import { useSyncExternalStore } from 'react';
import { elapsedSeconds } from './elapsedSeconds';
import { clockTime, subscribeToClock } from './sharedClock';

/** The whole minutes since a timestamp: whoever asks is drawn again when another one is full. */
export const useElapsedMinutes = (since: string) =>
  useSyncExternalStore(subscribeToClock, () => Math.floor(elapsedSeconds(since, clockTime()) / 60));
