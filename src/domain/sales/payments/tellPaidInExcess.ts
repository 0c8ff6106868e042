import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { isRefundable, paidInExcess } from './leftOf';
import { fetchPayments } from './paymentQueries';

/**
 * After the payment of an account: two devices may have charged it at the same moment, each before the other's
 * money was in. The guests are still there to get theirs back.
 */
export const tellPaidInExcess = (orderId: string): Promise<void> =>
  // People have just been told that all is well, so that one lost answer must not be the end of it.
  look(orderId)
    .catch(() => look(orderId))
    .catch(() => undefined);

async function look(orderId: string) {
  const order = await fetchOrderById(orderId);
  const { total, amountPaid } = order;
  if (
    toDecimal(amountPaid ?? 0)
      .minus(total)
      .lessThan(1)
  )
    return;
  const { items } = await fetchPayments(orderId);
  const excess = paidInExcess(total, items);
  if (excess === 0) return;
  const isPaidTwice = items.filter(isRefundable).length > 1;
  const reason = isPaidTwice
    ? 'Otra persona la cobró a la vez.'
    : 'La cuenta bajó mientras se cobraba.';
  addToast({
    title: `${orderLabel(order)}: se pagaron ${formatCLP(excess)} de más`,
    description: `${reason} Devolvé esa plata una sola vez, con "Reembolsar" en la orden.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: `paid in excess ${orderId}`,
  });
}
