import Decimal from 'decimal.js';
import { toSafeDecimal } from '@/core/money/money';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import type { PosOrder } from '@/domain/orders/types';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { unitsTakenOff } from './leftTickets';

/**
 * Whether at least one of these dishes was given back. The service tells only how much money was: some of it may be for
 * dishes that left the ticket before, or for a long wait. Discounts make a dish cheaper than its line says.
 */
export function isGivenBack(
  { items }: Pick<PosOrder, 'items'>,
  payments: readonly Pick<OrderPayment, 'refundedAmount'>[],
  dishes: readonly KdsItem[],
): boolean {
  const worthOf = (lineId: string) => {
    const line = items.find(({ id }) => id === lineId);
    return toSafeDecimal(line?.lineTotal).div(line?.quantity || 1);
  };
  const refunded = Decimal.sum(0, ...payments.map((one) => toSafeDecimal(one.refundedAmount)));
  const before = Decimal.sum(0, ...items.map(({ id }) => worthOf(id).times(unitsTakenOff(id))));
  const cheapest = Decimal.min(...dishes.map(({ id }) => worthOf(id)));
  return refunded.minus(before).greaterThan(cheapest.div(2));
}
