import { queryClient } from '@/core/cache/queryClient';
import { branchKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BranchSettings } from '@/domain/branches/types';
import type { SaleProgress } from '../sale-record/types';
import { isTakenByOther } from './isTakenByOther';

/** Whether somebody goes on with a colleague's cart whose unpaid order they could not charge. */
export function isLeftByOther(sale: SaleProgress): boolean {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const settings = queryClient.getQueryData<BranchSettings>(branchKeys.settings(activeBranchId));
  return !sale.isPaid && !sale.isPartPaid && isTakenByOther(sale, user?.id, settings);
}
