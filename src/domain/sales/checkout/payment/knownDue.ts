import { dueOf } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';

/** What is left to pay. Unless a change of the order made it unknown, nobody has to ask for it. */
export async function knownDue(sale: SaleProgress, orderId: string): Promise<number> {
  if (sale.due !== null) return sale.due;
  const due = dueOf(await fetchOrderById(orderId));
  noteSale(sale, 'totalRead', due);
  return due;
}
