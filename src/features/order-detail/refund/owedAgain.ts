import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { paidHere } from '@/domain/orders/online/paidOnWeb';
import { balanceDue, dueOf, isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { leftOf, refundedOf } from '@/domain/sales/payments/leftOf';
import type { OrderPayment } from '@/domain/sales/payments/types';
import type { LastRefund } from './lastRefunds';
import { amountOf } from './refundAmounts';

/**
 * Only for `refundsAreOwedAgain`: what an order owes because of its last refund, and of nothing that was ordered, paid
 * or given back besides. Null while that refund isn't there.
 */
export function owedAgain(
  order: Pick<PosOrder, 'status' | 'total' | 'discountTotal' | 'amountPaid' | 'paidOnWeb'>,
  payments: readonly OrderPayment[],
  { amount, refundedBefore, total, discount }: LastRefund,
): number | null {
  if (refundedOf(payments).minus(refundedBefore).lessThan(amount)) return null;
  if (isClosed(order.status)) return 0;
  // Without that rule, what went back still counts as paid.
  const stillCounted = Decimal.max(toDecimal(paidHere(order)).minus(leftOf(payments)), 0);
  const uncounted = Decimal.max(toDecimal(amount).minus(stillCounted), 0);
  const paid = toDecimal(order.amountPaid ?? 0);
  const dueBefore = balanceDue(total, paid.plus(uncounted).toNumber());
  // Colleagues take off first what went back from them, unless it was before.
  const othersRefunds = refundedOf(payments).minus(amount).minus(discount);
  const takenOffByOthers = Decimal.max(Decimal.min(othersRefunds, dueBefore), 0);
  const takenOff = Decimal.max(
    amountOf(order.discountTotal).minus(discount).minus(takenOffByOthers),
    0,
  );
  const dueOfRefund = toDecimal(balanceDue(total, paid.toNumber())).minus(dueBefore);
  return Decimal.max(Decimal.min(dueOfRefund.minus(takenOff), dueOf(order)), 0).toNumber();
}
