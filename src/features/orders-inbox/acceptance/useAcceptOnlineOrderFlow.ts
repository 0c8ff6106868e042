import { extractErrorCode } from '@/core/errors/errorMessage';
import { explainShortage } from '@/domain/catalog/availability/explainShortage';
import {
  useClaimOnlineOrder,
  useConvertOnlineOrder,
} from '@/domain/orders/online/onlineOrderWrites';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { acceptWithTicket } from '../acceptWithTicket';

/** Whoever claimed them may have lost the line since, and their customers would wait for as long as that takes. */
const heldByOthers = new Set<string>();

export const isHeldByOthers = (error: unknown) =>
  extractErrorCode(error) === 'ONLINE_ORDER_NOT_CLAIMABLE';

/** Makes an online order a sale, which may need a manager's PIN. */
export function useAcceptOnlineOrderFlow() {
  const { mutateAsync: claim } = useClaimOnlineOrder();
  const { mutateAsync: convert } = useConvertOnlineOrder();

  async function claimOnce(id: string) {
    try {
      return await claim(id);
    } catch (error) {
      if (isHeldByOthers(error)) heldByOthers.add(id);
      throw error;
    }
  }

  return useApprovalFlow({
    action: 'ONLINE_ORDER_APPROVE',
    mutationFn: (id: string, headers?: Record<string, string>) =>
      acceptWithTicket(id, async () => {
        const claimed = heldByOthers.has(id) ? null : await claimOnce(id);
        const isSold = Boolean(claimed?.convertedToPosOrderId);
        if (!isSold) {
          await convert({ id, headers }).catch(async (error) => {
            throw await explainShortage(error, claimed?.items ?? []);
          });
        }
        return { isReadAgain: claimed === null || isSold };
      }),
    buildContext: (orderId) => ({ orderId }),
  });
}
