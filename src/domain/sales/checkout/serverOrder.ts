import { apiClient } from '@/core/api/apiClient';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { runMutation } from '@/core/writes/runMutation';
import { balanceDue, isClosed, isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { refusalOf } from '../offline-queue/refusal';
import { findPayment, type SendRequest } from '../offline-queue/serverRecords';
import { noteOwnPayment } from '../payments/ownPayments';
import { processPaymentMutation } from '../payments/useProcessPayment';
import { noteSale } from './noteSale';
import { SaleProblem } from './SaleProblem';
import { forgetSale, type SaleProgress } from './saleProgress';
import type { SentGiftCard } from './types';

export const send: SendRequest = (path, method, json) =>
  apiClient(path, { method, json }).json<unknown>();

const dueOf = ({ total, amountPaid }: PosOrder) => balanceDue(total, amountPaid);

export const fetchDue = async (orderId: string) => dueOf(await fetchOrderById(orderId));

/** What is left to pay. Unless a change of the order made it unknown, nobody has to ask for it. */
export async function knownDue(sale: SaleProgress, orderId: string): Promise<number> {
  if (sale.due !== null) return sale.due;
  const due = await fetchDue(orderId);
  noteSale(sale, 'totalRead', due);
  return due;
}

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

/** Those who count the drawers can still put it right, and the customer is waiting. */
function passIfRefused(error: unknown) {
  if (refusalOf(error).isOutage) throw error;
}

/** The order, once a gift card that has given its money has paid with it. */
export async function fetchSettled(sale: SaleProgress, orderId: string): Promise<PosOrder> {
  const { giftCard } = sale;
  const known = giftCard && (await findPayment(send, orderPath(orderId, 'payments'), giftCard));
  // One that isn't there may still be on its way.
  if (!known) return fetchOrderById(orderId);
  noteOwnPayment(known.id, giftCard.offlineId);
  const isOwed =
    !known.isSettled && !(await isTaken({ ...giftCard, paymentId: known.id }, orderId));
  const order = await fetchOrderById(orderId);
  noteSale(sale, 'giftCardSettled');
  if (isOwed) tellWhatCardIsOwed(giftCard, order);
  return order;
}

/** Completes the payment, unless the order takes no more money. */
async function isTaken(dto: SentGiftCard & { paymentId: string }, orderId: string) {
  try {
    await runMutation(processPaymentMutation, { orderId, dto });
    return true;
  } catch (error) {
    if (!refusalOf(error).isFinal) throw error;
    return false;
  }
}

/** Once the order is closed, whatever a gift card has given for it at the last moment was for nothing. */
export async function lookForLateGiftCard(sale: SaleProgress, orderId: string) {
  if (sale.giftCard) await fetchSettled(sale, orderId).catch(() => undefined);
}

/** Only people can give it back. */
function tellWhatCardIsOwed({ amount, tip = 0 }: SentGiftCard, order: PosOrder) {
  const reason = isPaid(order) ? 'La venta ya estaba pagada.' : 'La orden se anuló.';
  addToast({
    title: `A la gift card se le descontaron ${formatCLP(amount + tip)} de más`,
    description: `${reason} Devolvéselos al cliente.`,
    color: 'warning',
    timeout: 0,
  });
}
