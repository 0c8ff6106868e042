import { queryClient } from '@/core/cache/queryClient';
import { mayPassLater } from '@/core/errors/failedWrite';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lookOnceBack } from '@/core/writes/lookLater';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed, isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { isCardLeft, leaveCard } from '../../payments/leftCards';
import { methodsQuery } from '../../payments/methods/paymentMethodQueries';
import { noteOwnPayment, offlineIdOf } from '../../payments/ownPayments';
import { fetchPayments } from '../../payments/paymentQueries';
import { tenderKind } from '../../payments/tender/tenderKinds';
import type { OrderPayment } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress, SentGiftCard } from '../sale-record/types';
import { processPaymentMutation } from './processPayment';

/**
 * Reads the order. A gift card's payment that had no answer is completed first, because the card may have given
 * its money already.
 */
export async function fetchSettled(
  sale: SaleProgress,
  orderId: string,
  isStillDue = true,
): Promise<PosOrder> {
  const { giftCard } = sale;
  const known = giftCard && (await findPayment(send, orderPath(orderId, 'payments'), giftCard));
  // It stays on record while the server doesn't have it: the request may still arrive.
  if (!known) return fetchOrderById(orderId);
  noteOwnPayment(known.id, giftCard.offlineId);
  const payment = { ...giftCard, paymentId: known.id };
  const isOver = known.isSettled || (isStillDue && (await isAnswered(payment, orderId)));
  const order = await fetchOrderById(orderId);
  noteSale(sale, 'giftCardSettled');
  if (!isOver) askForBalance(payment, order);
  return order;
}

/**
 * Completes what gift cards may have given for an account. The device keeps nothing of that: the server lists it, on
 * whichever device it was. Once something else has paid what they were for, people look at the card.
 *
 * Answers what was begun with other tenders and never completed, as when the app was closed: only people
 * know whether the guest has paid that.
 */
export async function settleAccountCards(
  orderId: string,
  isStillDue = true,
): Promise<OrderPayment[]> {
  const { items } = await fetchPayments(orderId);
  const pending = items.filter(({ id, status }) => status === 'PENDING' && !isCardLeft(id));
  if (pending.length === 0) return [];
  const { activeBranchId } = useCurrentUserStore.getState();
  const methods = await queryClient.fetchQuery(methodsQuery(activeBranchId ?? undefined));
  const cards = methods.filter(({ type }) => tenderKind(type).hasBalance);
  const isByCard = ({ paymentMethodId }: OrderPayment) =>
    cards.some(({ id }) => id === paymentMethodId);
  for (const { id: paymentId, paymentMethodId, amount, tip = 0 } of pending.filter(isByCard)) {
    const sums = { amount: Number(amount), tip: Number(tip) };
    const payment = { paymentId, offlineId: paymentId, paymentMethodId, ...sums };
    if (isStillDue && (await isAnswered(payment, orderId))) continue;
    const order = await fetchOrderById(orderId);
    // While others still have to pay, a colleague may just be completing it for them.
    const isOver = isClosed(order.status) || isPaid(order);
    if (isStillDue || isOver) askForBalance(payment, order);
  }
  return pending.filter((payment) => !isByCard(payment));
}

type CardPayment = SentGiftCard & { paymentId: string };

/**
 * Completes the payment. Answers whether it is clear what the card has given: all of it, or nothing where it refuses.
 * An order that takes no more money doesn't tell.
 */
async function isAnswered(dto: CardPayment, orderId: string): Promise<boolean> {
  if (isCardLeft(dto.paymentId)) return true;
  try {
    await runMutation(processPaymentMutation, { orderId, dto, isCardAlone: true });
    return true;
  } catch (error) {
    const { isByCard, isFinal } = refusalOf(error);
    if (!isByCard && !isFinal) throw error;
    return isByCard;
  }
}

/** A card's payment that arrives once its order is paid, or closed, can only be given back. */
export async function lookForLateGiftCard(sale: SaleProgress, orderId: string) {
  const { isAccount, hasSentCard, giftCard } = sale;
  // The guest has paid, and doesn't wait for that.
  if (isAccount && hasSentCard) void lookForOwedCards(orderId);
  else if (giftCard) await fetchSettled(sale, orderId, false).catch(() => undefined);
}

/** For whoever ends an account: a card may have given money for it on any device, which has to go back. */
export async function lookForOwedCards(orderId: string) {
  const look = () => settleAccountCards(orderId, false).then(() => null);
  await look().catch((error) => {
    if (mayPassLater(error)) lookOnceBack(`cards of ${orderId}`, look);
  });
}

/**
 * No request gives the money back to the card, and only its balance tells whether it has given any: some services take
 * that when the payment is created, others when it is completed.
 */
function askForBalance({ paymentId, amount, tip = 0 }: CardPayment, order: PosOrder) {
  if (isCardLeft(paymentId)) return;
  leaveCard(paymentId);
  const isCancelled = isClosed(order.status) && !isPaid(order);
  const reason = isCancelled ? 'La orden se anuló.' : 'La venta ya estaba pagada.';
  // Two devices charged the same guests, and both find out.
  const isToldTwice = !isCancelled && !offlineIdOf(paymentId);
  addToast({
    title: `Mirá el saldo de la gift card: pueden faltarle ${formatCLP(amount + tip)}`,
    description: isToldTwice
      ? 'Otra persona cobraba con ella a la vez, y puede leer lo mismo: que una sola de las dos le devuelva al cliente lo que falte.'
      : `${reason} Devolvele al cliente solo lo que falte.`,
    color: 'warning',
    timeout: 0,
  });
}
