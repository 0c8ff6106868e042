import { useSyncExternalStore } from 'react';
import { elapsedSeconds } from '@/domain/clock/elapsedSeconds';
import { clockTime, subscribeToClock } from '@/domain/clock/sharedClock';
import { ticketUrgency } from './ticketUrgency';

/** Draws its caller again only when the urgency changes, not with every tick. */
export const useTicketUrgency = (since: string, alertMinutes: unknown) =>
  useSyncExternalStore(subscribeToClock, () =>
    ticketUrgency(elapsedSeconds(since, clockTime()), alertMinutes),
  );
