import { useSyncExternalStore } from 'react';
import { elapsedSeconds } from '@/domain/live/clock/elapsedSeconds';
import { clockTime, subscribeToClock } from '@/domain/live/clock/sharedClock';
import { ticketUrgency } from './ticketUrgency';

/** Draws its caller again only when the urgency changes, not with every tick. */
export const useTicketUrgency = (since: string, alertMinutes: unknown) =>
  useSyncExternalStore(subscribeToClock, () =>
    ticketUrgency(elapsedSeconds(since, clockTime()), alertMinutes),
  );
