import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';

/** What a round has to know of the account that it goes to. */
export const roundAccount = (order: PosOrder) => ({
  ...order,
  isPaid: isPaid(order),
  isEmpty: order.items?.length === 0,
});
