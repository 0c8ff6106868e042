import { useTransitionOrder } from '@/domain/orders/orderQueries';
import { useMayEndCooking } from '@/domain/orders/useMayEndCooking';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';

/** Voids an order, for which a manager's PIN may be needed. */
export function useVoidOrder(id: string, onVoided: () => void) {
  const { mutateAsync: moveAlong } = useTransitionOrder();
  const mayEndCooking = useMayEndCooking(id);
  return useApprovalFlow({
    action: 'POS_VOID_ORDER',
    mayRun: () => mayEndCooking('void'),
    async mutationFn({ reason }: { reason: string }, headers?: Record<string, string>) {
      const voided = await moveAlong({ id, reason, action: 'void', headers });
      onVoided();
      return voided;
    },
  });
}
