import { mayBeDone } from '@/core/errors/failedWrite';
import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { dueOf } from '@/domain/orders/orderActions';
import { orderPath } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { PaymentBody } from '@/domain/sales/payments/paymentBody';
import { send } from '@/domain/sales/requests/send';
import { completePayment, createPayment } from '@/domain/sales/requests/sendPayment';
import type { SettleTableResult } from './types';
import { whyUnpaid } from './whyUnpaid';

type Charge = {
  payment: PaymentBody<'table'>;
  orders: readonly PosOrder[];
  /** That of the whole charge. */
  offlineId: string;
};

/** By which a payment of one order is known as a part of the charge of its table. */
export const idWithin = (offlineId: string, orderId: string) =>
  derivePaymentOfflineId(orderId, offlineId);

/**
 * Charges a table order by order, with the sums on the screen. Where it's up to the service, it may charge once more
 * what a guest has paid on the web.
 */
export async function chargeEach({ payment, orders, offlineId }: Charge) {
  const { tip, ...tender } = payment;
  const result: SettleTableResult = { settled: [], failed: [], total: 0 };
  for (const order of orders) {
    const path = orderPath(order.id);
    const isTipDue = tip !== undefined && result.settled.length === 0;
    const dto = {
      ...tender,
      ...(isTipDue && { tip }),
      amount: dueOf(order),
      offlineId: idWithin(offlineId, order.id),
    };
    try {
      const paymentId = await createPayment(send, path, dto, 'people');
      await completePayment(send, path, { ...dto, paymentId });
      result.settled.push({ id: order.id });
      result.total = toDecimal(result.total)
        .plus(dto.amount)
        .plus(isTipDue ? tip : 0)
        .toNumber();
    } catch (error) {
      if (mayBeDone(error)) throw error;
      result.failed.push({ orderId: order.id, message: whyUnpaid(error) });
    }
  }
  return result;
}
