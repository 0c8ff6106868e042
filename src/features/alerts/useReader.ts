/*
 * Gathers from session, till and permissions what the rules on waiting sales need to know about
 * the person at the device.
 */
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import type { Reader } from '@/domain/sales/offline-queue/decisions/saleRights';
import { useWhoCharges } from '@/domain/sales/payments/useWhoCharges';

export function useReader(): Reader {
  const user = useCurrentUser();
  const branchId = useCurrentBranchId();
  const whoCharges = useWhoCharges();
  // The till is undefined until its query has data. Asking with amount 0 tests the person, not a
  // sum.
  return {
    id: user?.id,
    tillId: useActiveSession(branchId).data?.id,
    takesMoney: !whoCharges({ amount: 0 }),
    isSupervisor: useCan('POS_VIEW_ALL_SESSIONS'),
  };
}
