import { isClosed } from '@/domain/orders/orderActions';
import { orderPath } from '@/domain/orders/ordersApi';
import { refusalOf } from '../../offline-queue/refusal';
import { fetchSettled } from '../payment/settleGiftCard';
import { SaleProblem } from '../SaleProblem';
import { forgetSale } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { dueOf, send } from './serverOrder';

/**
 * Finds out what became of an order that a lost answer, or a colleague, may have moved on. `tillId` is
 * that of the drawer which gets the money, and from then on answers for the order.
 */
export async function resumeOrder(sale: SaleProgress, orderId: string, tillId: string | null) {
  const order = await fetchSettled(sale, orderId);
  noteSale(sale, 'paymentsRead', order);
  if (isClosed(order.status) && !sale.isPaid) {
    forgetSale();
    throw new SaleProblem('La orden de esta venta se anuló. Volvé a cobrar y se crea una nueva.');
  }
  noteSale(sale, 'orderKnown', orderId, dueOf(order));
  const ownTillId = order.responsibleSessionId || order.sessionId;
  if (tillId === null || sale.isPaid || ownTillId === tillId) return;
  const transfer = { targetSessionId: tillId };
  await send(orderPath(orderId, 'transfer-session'), 'PATCH', transfer).catch(passIfRefused);
}

/** A refused transfer doesn't stop the charge: it can be put right when the till is counted. */
function passIfRefused(error: unknown) {
  if (refusalOf(error).isOutage) throw error;
}
