import { useEffect } from 'react';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { recallTickets } from './ticketRecords';

/** Goes on with what the app was closed over. */
export function useOwedTickets() {
  const userId = useCurrentUser()?.id;
  const branchId = useCurrentBranchId();
  useEffect(() => {
    if (userId && branchId) void goOn().catch(() => undefined);
  }, [userId, branchId]);
}

/** The code that prints is only needed where something is left. */
async function goOn() {
  if ((await recallTickets()).length === 0) return;
  const { bringOwedTickets } = await import('./bringTicket');
  await bringOwedTickets();
}
