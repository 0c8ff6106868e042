import { useEffect } from 'react';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { openTickets } from './ticketRecords';

/** Goes on with what the app was closed over. */
export function useOwedTickets() {
  const tenantId = useCurrentUser()?.tenantId;
  const branchId = useCurrentBranchId();
  useEffect(() => {
    if (tenantId && branchId) void goOn().catch(() => undefined);
  }, [tenantId, branchId]);
}

/** The code that prints is only needed where something is left. */
async function goOn() {
  if ((await openTickets()).length === 0) return;
  const { bringOwedTickets } = await import('./tellKitchen');
  await bringOwedTickets();
}
