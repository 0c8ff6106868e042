import { toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { paidInExcess } from '@/domain/sales/payments/leftOf';
import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';

/** What people have paid beyond the total, as after a late discount, and not got back yet. */
export function usePaidInExcess({ id, total, amountPaid }: PosOrder): number {
  const isPossible = toDecimal(amountPaid ?? 0)
    .minus(total)
    .greaterThanOrEqualTo(1);
  // What an order has received doesn't get less by refunds.
  const { data } = useOrderPayments(isPossible ? id : null);
  return paidInExcess(total, data?.items ?? []);
}
