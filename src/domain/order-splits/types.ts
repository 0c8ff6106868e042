import type { ServerAmount } from '@/domain/orders/types';

/** One part of an order that was divided by its items, to be charged on its own. */
export type OrderSplit = {
  id: string;
  total: ServerAmount;
  status: 'PENDING' | 'PAID' | 'CANCELLED';
};
