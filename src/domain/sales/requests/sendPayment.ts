import { ApiError } from '@/core/api/apiError';
import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { AlreadyPaid } from '../payments/AlreadyPaid';
import { noteOwnPayment } from '../payments/ownPayments';
import { tellLostDetails } from '../payments/tellLostDetails';
import { PAYMENT_DETAIL_NAMES } from '../payments/tender/paymentDetails';
import type { QueuedPayment } from '../payments/types';
import { refusalOf } from './refusal';
import { findPayment, type SendRequest, serverIdOf } from './serverRecords';

/**
 * Who pays. The queue sends what was paid hours ago, and takes an equal payment on the order for its own.
 * In front of people it may be a colleague's, and they have to hear of that.
 */
type Payer = 'queue' | 'people';

/** By which the server tells that it knows the payment: the second one when it has its money, too. */
const REPEATED: readonly unknown[] = ['PAYMENT_DUPLICATE_OFFLINE_ID', 'PAYMENT_NOT_PENDING'];
/** What an order answers that has its money, or is cancelled. */
const TAKES_NO_MORE: readonly unknown[] = ['POS_ORDER_CLOSED', 'POS_PAYMENT_OVERPAY'];

/** Whether a refusal leaves open that the order has this payment: the line may have sent it twice. */
export const mayHavePayment = (conflict: string | undefined) =>
  [...REPEATED, ...TAKES_NO_MORE].includes(conflict);

/*
 * The line may also send a gift card's payment twice. The card gives its money to the first one, and then refuses the
 * second because too little is left: what the order has of it counts, and not the refusal.
 */

/** Answers the server's id of the payment, which takes no money before it is completed. */
export async function createPayment(
  request: SendRequest,
  orderPath: string,
  { insteadOf, isCash, paidElsewhere, ...payment }: QueuedPayment,
  payer: Payer,
): Promise<string> {
  if (paidElsewhere !== undefined) throw new AlreadyPaid(await readOrder(request, orderPath));
  const path = `${orderPath}/payments`;
  const earlier = insteadOf && (await findPayment(request, path, insteadOf));
  const isCorrected =
    insteadOf && PAYMENT_DETAIL_NAMES.some((name) => insteadOf[name] !== undefined);
  if (earlier?.isSettled && isCorrected) {
    tellLostDetails(insteadOf, payment);
    return earlier.id;
  }
  // The customer has paid with both tenders.
  if (earlier?.isSettled) throw new AlreadyPaid(await readOrder(request, orderPath));
  const answer = await request(path, 'POST', payment).catch(async (error: unknown) => {
    const { conflict, paymentId, isByCard } = refusalOf(error);
    const isRepeated = REPEATED.includes(conflict);
    if (isRepeated && paymentId) return { id: paymentId };
    if (!isRepeated && !isByCard && !TAKES_NO_MORE.includes(conflict)) throw error;
    const known = await findPayment(request, path, payment);
    if (known && (known.isCertain || isRepeated || payer === 'queue')) return known;
    throw isByCard ? error : await reasonFor(error, request, orderPath);
  });
  const id = serverIdOf(answer) ?? (await findPayment(request, path, payment))?.id;
  if (!id) throw new ApiError(404, { message: 'The server does not list the payment' });
  noteOwnPayment(id, payment.offlineId);
  return id;
}

/** What the server calls closed or no longer pending is done only when the server has the money. */
export async function completePayment(
  request: SendRequest,
  orderPath: string,
  payment: QueuedPayment & { paymentId: string },
  isOthers = false,
) {
  const path = `${orderPath}/payments`;
  await request(`${path}/${payment.paymentId}/complete`, 'POST').catch(async (error: unknown) => {
    const { isFinal, isByCard } = refusalOf(error);
    if (!isFinal && !isByCard) throw error;
    const known = await findPayment(request, path, payment);
    if (!isOthers && known?.isSettled) return;
    throw isByCard ? error : await reasonFor(error, request, orderPath);
  });
}

/** Why an order takes no more money. */
async function reasonFor(refusal: unknown, request: SendRequest, orderPath: string) {
  const order = await readOrder(request, orderPath);
  return isPaid(order) ? new AlreadyPaid(order) : refusal;
}

const readOrder = async (request: SendRequest, orderPath: string) =>
  (await request(orderPath, 'GET')) as PosOrder;
