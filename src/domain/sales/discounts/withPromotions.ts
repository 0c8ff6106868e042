import { isClosed } from '@/domain/orders/orderActions';
import { applyOrderPromotions, fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { isLive } from '../order-splits/splitPayments';
import type { OrderSplit } from '../order-splits/types';

/**
 * An account with the promotions that are in force, which a cart gets when it is charged. Once somebody
 * has paid for a part of it, or it is divided, its total stays: people go by what they have seen. So do
 * those who ordered at the web store. Asked for again, the promotions count once.
 */
export async function withPromotions(
  order: PosOrder,
  splits: readonly Pick<OrderSplit, 'status'>[],
): Promise<PosOrder> {
  const { id, status, channel, amountPaid } = order;
  const isFromStore = channel !== null && channel !== 'POS';
  const isSettled = isClosed(status) || Number(amountPaid ?? 0) > 0 || splits.some(isLive);
  if (isFromStore || isSettled) return order;
  const apply = () => applyOrderPromotions(id);
  // Nobody has asked for them, so a charge never fails for them. A lost answer may have changed the total.
  return apply()
    .catch(apply)
    .catch(() => fetchOrderById(id));
}
