import { FRESH, type QueuedSale } from './queuedSale';
import { refitSale } from './refitSale';
import { refusalOf } from './refusal';
import { sendPayment } from './sendPayment';
import { findOrderId, type SendRequest, serverIdOf } from './serverRecords';
import type { SyncStore } from './syncStore';

/**
 * Sends what is left of a sale, one step after the other, until it is done or a step is refused. Each
 * step is recorded before the next one, so that a sale goes on where it stopped.
 */
export async function sendSale(store: SyncStore, request: SendRequest, queued: QueuedSale) {
  let sale: QueuedSale | null = queued;
  while (sale) {
    const progress = await sendNextStep(request, sale);
    // Null as well when the cashier has discarded it meanwhile.
    sale = await store.change(sale.id, (known) => {
      const left = { ...known, ...progress, ...FRESH };
      return isDone(left) ? null : left;
    });
  }
}

const hasSteps = ({ adjustments, payments }: QueuedSale) =>
  adjustments.length > 0 || payments.length > 0;

const isDone = (sale: QueuedSale) => sale.orderId !== undefined && !hasSteps(sale);

async function sendNextStep(request: SendRequest, sale: QueuedSale): Promise<Partial<QueuedSale>> {
  const { orderId, adjustments, payments } = sale;
  if (!orderId) return placeOrder(request, sale);

  const [adjustment, ...otherAdjustments] = adjustments;
  if (adjustment) {
    await request(`pos-orders/${orderId}/adjustments`, 'POST', adjustment).catch(passIfClosed);
    return { adjustments: otherAdjustments };
  }
  const [payment, ...otherPayments] = payments;
  if (!payment) return {};
  const open = await sendPayment(request, `pos-orders/${orderId}/payments`, payment);
  return { payments: open ? [open, ...otherPayments] : otherPayments };
}

async function placeOrder(request: SendRequest, sale: QueuedSale): Promise<Partial<QueuedSale>> {
  let answer: unknown;
  try {
    answer = sale.order && (await request('pos-orders', 'POST', sale.order));
  } catch (error) {
    const { conflict, orderId } = refusalOf(error);
    if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') return refitSale(request, sale, error);
    answer = { id: orderId };
  }
  const orderId = serverIdOf(answer);
  // Nobody needs the id of an order without further steps.
  return { orderId: orderId ?? (hasSteps(sale) ? await findOrderId(request, sale) : sale.id) };
}

/** Whether a closed order has been paid is found out with its payments. */
function passIfClosed(error: unknown) {
  if (refusalOf(error).conflict !== 'POS_ORDER_CLOSED') throw error;
}
