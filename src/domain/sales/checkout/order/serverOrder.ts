import { apiClient } from '@/core/api/apiClient';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { SendRequest } from '../../offline-queue/serverRecords';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';

export const send: SendRequest = (path, method, json) =>
  apiClient(path, { method, json }).json<unknown>();

export const dueOf = ({ total, amountPaid }: PosOrder) => balanceDue(total, amountPaid);

export const fetchDue = async (orderId: string) => dueOf(await fetchOrderById(orderId));

/** What is left to pay. Unless a change of the order made it unknown, nobody has to ask for it. */
export async function knownDue(sale: SaleProgress, orderId: string): Promise<number> {
  if (sale.due !== null) return sale.due;
  const due = await fetchDue(orderId);
  noteSale(sale, 'totalRead', due);
  return due;
}
