import { ApiError } from '@/core/api/apiError';
import type { QueuedPayment } from './queuedSale';
import { refusalOf } from './refusal';
import { findPayment, findSettledPayment, type SendRequest, serverIdOf } from './serverRecords';

/**
 * Creates a payment, or completes one that is created; null once that is done. What the server calls
 * closed or no longer pending counts as done only when the server has the money.
 */
export async function sendPayment(
  request: SendRequest,
  path: string,
  payment: QueuedPayment,
): Promise<QueuedPayment | null> {
  const { paymentId, insteadOf } = payment;
  if (!paymentId) {
    const earlier = insteadOf && (await findPayment(request, path, insteadOf));
    if (earlier?.isSettled) return null;
    return { ...payment, paymentId: await create(request, path, payment) };
  }
  await request(`${path}/${paymentId}/complete`, 'POST').catch(async (error: unknown) => {
    const { isFinal } = refusalOf(error);
    const known = isFinal ? await findPayment(request, path, payment) : null;
    if (!known?.isSettled) throw error;
  });
  return null;
}

async function create(request: SendRequest, path: string, payment: QueuedPayment): Promise<string> {
  const { insteadOf: _earlier, ...body } = payment;
  const answer = await request(path, 'POST', body).catch(async (error: unknown) => {
    const { conflict, isFinal, paymentId } = refusalOf(error);
    const isRepeated = conflict === 'PAYMENT_DUPLICATE_OFFLINE_ID';
    if (isRepeated && paymentId) return { id: paymentId };
    const known = (isRepeated || isFinal) && (await findPayment(request, path, payment));
    if (known) return known;
    // Before the network went away, the same sale was paid under another id.
    const paid = conflict === 'POS_ORDER_CLOSED' && (await findSettledPayment(request, path));
    if (paid) return paid;
    throw error;
  });
  const id = serverIdOf(answer) ?? (await findPayment(request, path, payment))?.id;
  if (id) return id;
  throw new ApiError(404, { message: 'The server does not list the payment' });
}
