/*
 * Runs the 'void' step of an order through the approval flow, which gets a description of the
 * order and a check of whether the step may be taken.
 */
import { formatCLP } from '@/core/money/money';
import { orderLabel } from '@/domain/orders/orderLabels';
import { useOrder, useTransitionOrder } from '@/domain/orders/orderQueries';
import { useMayTakeStep } from '@/domain/orders/useMayTakeStep';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { lookForOwedCards } from '@/domain/sales/checkout/payment/settleGiftCard';

/** Voids an order, for which a manager's PIN may be needed. */
export function useVoidOrder(id: string, onVoided: () => void) {
  const { mutateAsync: moveAlong } = useTransitionOrder();
  const { data: order } = useOrder(id);
  const mayTakeStep = useMayTakeStep(order, { showsDishes: false });
  return useApprovalFlow({
    action: 'POS_VOID_ORDER',
    // Null until the order has been read.
    describe: () => (order ? `${orderLabel(order)}, de ${formatCLP(order.total)}` : null),
    mayRun: () => mayTakeStep('void'),
    async mutationFn({ reason }: { reason: string }, headers?: Record<string, string>) {
      // What follows depends on this succeeding: if it throws, no cards are looked for and
      // onVoided isn't called. The search for cards isn't awaited, so it can't hold up the form.
      const voided = await moveAlong({ id, reason, action: 'void', headers });
      void lookForOwedCards(id);
      onVoided();
      return voided;
    },
  });
}
