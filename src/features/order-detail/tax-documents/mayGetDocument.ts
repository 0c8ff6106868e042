import { isPaid } from '@/domain/orders/orderActions';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';

/** Guests get their document when they have paid, while the kitchen may still be at work. */
export const mayGetDocument = (order: PosOrder) =>
  isPaid(order) && Number(order.total) > 0 && !CALLED_OFF.includes(order.status);
