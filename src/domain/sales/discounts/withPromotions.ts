import { isClosed } from '@/domain/orders/orderActions';
import { applyOrderPromotions, fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { paidMarkOf } from '../offline-queue/sending/paidMark';
import { isLive } from '../order-splits/splitPayments';
import type { OrderSplit } from '../order-splits/types';

/**
 * Whether promotions may still change what the order comes to. Once somebody has paid for a part of it, its
 * total stays: people go by what they have seen. So do those who ordered at the web store.
 */
export function takesPromotions({ status, channel, amountPaid, orderName }: PosOrder): boolean {
  const isFromStore = channel != null && channel !== 'POS';
  const isPaidFor = Number(amountPaid ?? 0) > 0 || paidMarkOf(orderName) !== null;
  return !isFromStore && !isPaidFor && !isClosed(status);
}

/**
 * An account with the promotions that are in force, which a cart gets when it is charged. One that is divided
 * stays as its parts have it. Asked for again, the promotions count once.
 */
export async function withPromotions(
  order: PosOrder,
  splits: readonly Pick<OrderSplit, 'status'>[],
): Promise<PosOrder> {
  if (!takesPromotions(order) || splits.some(isLive)) return order;
  const apply = () => applyOrderPromotions(order.id);
  // Nobody has asked for them, so a charge never fails for them. A lost answer may have changed the total.
  return apply()
    .catch(apply)
    .catch(() => fetchOrderById(order.id));
}
