import { useTransitionOrder } from '@/domain/orders/orderQueries';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';

type OrderToVoid = { id: string; reason: string };

/** Voids an order, for which a manager's PIN may be needed. */
export function useVoidOrder(onVoided: () => void) {
  const { mutateAsync: moveAlong } = useTransitionOrder();
  return useApprovalFlow({
    action: 'POS_VOID_ORDER',
    async mutationFn(order: OrderToVoid, headers?: Record<string, string>) {
      const voided = await moveAlong({ ...order, action: 'void', headers });
      onVoided();
      return voided;
    },
    buildContext: ({ reason }) => ({ reason }),
  });
}
