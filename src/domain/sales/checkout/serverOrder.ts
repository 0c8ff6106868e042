import { apiClient } from '@/core/api/apiClient';
import { balanceDue, isClosed } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { SendRequest } from '../offline-queue/serverRecords';
import { SaleProblem } from './SaleProblem';
import { forgetSale, type SaleProgress } from './saleProgress';

export const send: SendRequest = (path, method, json) =>
  apiClient(path, { method, json }).json<unknown>();

const dueOf = ({ total, amountPaid }: PosOrder) => balanceDue(total, amountPaid);

export const fetchDue = async (orderId: string) => dueOf(await fetchOrderById(orderId));

/** Finds out what became of an order that a lost answer, or a colleague, may have moved on. */
export async function readAgain(sale: SaleProgress, orderId: string) {
  const order = await fetchOrderById(orderId);
  sale.isPaid = isPaid(order);
  sale.isPartPaid = Number(order.amountPaid) > 0;
  if (isClosed(order.status) && !sale.isPaid) {
    forgetSale();
    throw new SaleProblem('La orden de esta venta se anuló. Volvé a cobrar y se crea una nueva.');
  }
  sale.orderId = orderId;
  sale.due = dueOf(order);
}

/** There are no coins below one peso. */
export const isPaid = (order: PosOrder) =>
  order.status === 'COMPLETED' || (Number(order.amountPaid) > 0 && dueOf(order) < 1);
