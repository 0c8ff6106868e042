import { useCan } from '@/core/permissions/grants';
import type { CashMovementType } from '@/domain/open-till/types';
import { useApprovers } from '@/domain/sales/approvals/approvalQueries';

/** Who may not take cash out can still do it while somebody is there to approve it. */
export function useCashMovementTypes() {
  const canIn = useCan('POS_CASH_IN');
  const mayTakeOut = useCan('POS_CASH_OUT');
  const { data: approvers = [], isLoading, isFetched } = useApprovers('POS_CASH_OUT', !mayTakeOut);
  const canOut = mayTakeOut || approvers.length > 0;
  return {
    canIn,
    canOut,
    /** While nobody knows whether somebody could approve it, its button has a place already. */
    showsOut: canOut || (isLoading && !isFetched),
    can: (type: CashMovementType) => (type === 'CASH_IN' ? canIn : canOut),
  };
}
