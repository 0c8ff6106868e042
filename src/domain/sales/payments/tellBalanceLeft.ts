import { followNotice } from '@/core/cache/followNotice';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { orderQuery } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { accountTitle } from '../cart/accountName';
import { fetchOrderSplits } from '../order-splits/fetchOrderSplits';
import { isCoveredBy, isPending, unattributedPaid } from '../order-splits/splitPayments';
import type { OrderSplit } from '../order-splits/types';
import { isPaymentRefundable, paidInExcess, refundedOf } from './leftOf';
import { offlineIdOf } from './ownPayments';
import { fetchPayments, paymentsQuery } from './paymentQueries';
import type { OrderPayment } from './types';

const GIVE_BACK = 'Devolvé esa plata una sola vez, con "Reembolsar" en la orden';

/**
 * After the payment of an account, or of the last part of a divided bill: two devices may have charged it at the
 * same moment, each before the other's money was in, or a colleague has sold something to it. The guests are still
 * there to get their money back, or to pay the rest.
 */
export const tellBalanceLeft = (orderId: string, splitId?: string): Promise<void> =>
  lookTwice(async () => {
    const order = await fetchOrderById(orderId);
    const { total, amountPaid } = order;
    if (!splitId && isOwed(order)) tellOwed(order);
    const isPossible = toDecimal(amountPaid ?? 0)
      .minus(total)
      .greaterThanOrEqualTo(1);
    if (!isPossible || (splitId && (await areOthersOpen(orderId, splitId)))) return;
    const { items } = await fetchPayments(orderId);
    const excess = paidInExcess(order, items);
    if (excess === 0) return;
    const received = items.filter(isPaymentRefundable);
    const isPaidTwice = received.length > 1 && received.some(({ id }) => !offlineIdOf(id));
    const reason = isPaidTwice
      ? 'Otra persona la cobró a la vez.'
      : 'La cuenta bajó mientras se cobraba.';
    tell(order, items, excess, `${reason} ${GIVE_BACK}.`);
  });

/** What they have still to pay hides some of the excess. `tellPartPaidTwice` knows the whole of it. */
const areOthersOpen = async (orderId: string, splitId: string) =>
  (await fetchOrderSplits(orderId)).some((one) => isPending(one) && one.id !== splitId);

/**
 * For a part that was closed already when this device had charged it, as by a colleague. With the money of both,
 * another part of the same sum looks as if it were paid.
 */
export const tellPartPaidTwice = (orderId: string, part: OrderSplit): Promise<void> =>
  lookTwice(async () => {
    const order = await fetchOrderById(orderId);
    const splits = await fetchOrderSplits(orderId);
    if (!isCoveredBy(unattributedPaid(order, splits), part)) return;
    const reason = `Otra persona cobró a la vez la parte de ${part.label}.`;
    const isLast = !splits.some(isPending);
    const first = isLast ? '' : ', antes de seguir con las otras partes';
    const { items } = await fetchPayments(orderId);
    tell(order, items, Number(part.total), `${reason} ${GIVE_BACK}${first}.`);
  });

/** People have just been told that all is well, so that one lost answer must not be the end of it. */
const lookTwice = (look: () => Promise<void>) =>
  look()
    .catch(look)
    .catch(() => undefined);

const isOwed = (order: PosOrder) => !isClosed(order.status) && dueOf(order) >= 1;

/** Whoever reads it later asks the guests for what they owe by then, or for nothing. */
function tellOwed(order: PosOrder) {
  const notice = addToast({
    // A long name is cut, and not the sum.
    title: `Quedan ${formatCLP(dueOf(order))} por cobrar: ${accountTitle(order)}`,
    description: 'Otra persona agregó algo mientras la cobrabas. Avisale al cliente.',
    color: 'warning',
    timeout: 0,
    dedupeKey: `owed ${order.id}`,
  });
  followNotice(notice, orderQuery(order.id), (now) => {
    // The device may still know it as it was before the payment.
    if (now.updatedAt < order.updatedAt) return;
    if (!isOwed(now)) dismissNotice(notice);
    else if (dueOf(now) !== dueOf(order)) tellOwed(now);
  });
}

/** Until the money has gone back, so that nobody gives it back again. */
function tell(order: PosOrder, payments: OrderPayment[], excess: number, description: string) {
  const notice = addToast({
    title: `${orderLabel(order)}: se pagaron ${formatCLP(excess)} de más`,
    description,
    color: 'warning',
    timeout: 0,
    dedupeKey: `paid in excess ${order.id}`,
  });
  const settled = refundedOf(payments).plus(excess);
  followNotice(notice, paymentsQuery(order.id), ({ items }) => {
    if (refundedOf(items).greaterThanOrEqualTo(settled)) dismissNotice(notice);
  });
}
