import { PLAIN_PAYMENT } from '#demo/records/plainPayment';
import type { Order } from '#demo/records/sales';
import { paymentMethodId } from '#demo/seed/catalog';

/** Another device has charged the same people, which this one can only find out. */
export function payAsColleague(order: Order, method: string, amount: number) {
  const id = `colleague's ${order.payments.length} of ${order.id}`;
  order.payments.push({
    ...PLAIN_PAYMENT,
    id,
    posOrderId: order.id,
    sessionId: order.sessionId,
    offlineId: id,
    paymentMethodId: paymentMethodId(method),
    amount: amount.toFixed(2),
    status: 'COMPLETED',
    createdAt: order.createdAt,
  });
}
