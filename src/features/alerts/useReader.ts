import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { Reader } from '@/domain/sales/offline-queue/saleRights';
import { whoCharges } from '@/domain/sales/payments/whoCharges';
import { useActiveSession } from '@/domain/till/tillQueries';

export function useReader(): Reader {
  const user = useCurrentUser();
  const branchId = useCurrentBranchId();
  const settings = useBranchSettings(branchId).data;
  const mayOrder = useCan('POS_CREATE_ORDER');
  return {
    id: user?.id,
    tillId: useActiveSession(branchId).data?.id,
    takesMoney: mayOrder && !whoCharges({ userType: user?.userType, settings }, 0),
    isSupervisor: useCan('POS_VIEW_ALL_SESSIONS'),
  };
}
