import {
  useClaimOnlineOrder,
  useConvertOnlineOrder,
} from '@/domain/orders/online/onlineOrderWrites';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';

/** Makes an online order a sale, which may need a manager's PIN. */
export function useAcceptOnlineOrderFlow() {
  const { mutateAsync: claim } = useClaimOnlineOrder();
  const { mutateAsync: convert } = useConvertOnlineOrder();
  return useApprovalFlow({
    action: 'ONLINE_ORDER_APPROVE',
    async mutationFn(id: string, headers?: Record<string, string>) {
      const order = await claim(id);
      if (!order.convertedToPosOrderId) await convert({ id, headers });
      return true;
    },
    buildContext: (orderId) => ({ orderId }),
  });
}
