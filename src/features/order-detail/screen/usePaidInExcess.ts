import { toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { leftOf, paidInExcess } from '@/domain/sales/payments/leftOf';
import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';

/** What people have paid beyond the total, as after a late discount, and not got back yet. */
export function usePaidInExcess(order: PosOrder) {
  const { id, total, amountPaid } = order;
  const isPossible = toDecimal(amountPaid ?? 0)
    .minus(total)
    .greaterThanOrEqualTo(1);
  // What an order has received doesn't get less by refunds.
  const { data } = useOrderPayments(isPossible ? id : null);
  const excess = isPossible && data ? paidInExcess(order, data.items) : 0;
  return {
    excess,
    /** What was paid on the web can't go back from here. */
    isRefundable: leftOf(data?.items ?? []).greaterThanOrEqualTo(excess),
  };
}
