import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { untilRead } from '@/core/cache/untilRead';
import { onlineOrderQuery, ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { takerHere } from '@/domain/sales/checkout/payment/whoTookIt';
import type { PaymentBody } from '@/domain/sales/payments/paymentBody';
import {
  keepUntilHeard,
  noteUnheardPayment,
  unheardPaymentOf,
  useUnheardPayment,
} from '@/domain/sales/payments/unheardPayments';

export const chargeKept = <Answer>(
  { id, total }: Pick<OnlineOrder, 'id' | 'total'>,
  payment: PaymentBody<'prepaid'>,
  charge: () => Promise<Answer>,
): Promise<Answer> => {
  const sent = { ...payment, amount: Number(total), offlineId: id };
  return keepUntilHeard(id, { ...sent, takenBy: takerHere() ?? undefined }, charge);
};

/**
 * Somebody may accept an order whose charge had no answer. From then on it is paid like any other sale, and whoever
 * charges that has to know of the money that its customer may have given.
 */
export function passOnToSale({ id, convertedToPosOrderId: saleId, paymentStatus }: OnlineOrder) {
  const payment = unheardPaymentOf(id);
  if (!payment || !saleId || paymentStatus === 'PAID') return;
  noteUnheardPayment(saleId, { ...payment, orderId: saleId });
  noteUnheardPayment(id, null);
}

/**
 * A charge of this order that had no answer. What shows the order reads it again until the service is back, so that
 * nobody is offered to charge it anew.
 */
export function useUnheardPrepay(id: string) {
  const client = useQueryClient();
  const payment = useUnheardPayment(id);
  const { data: order } = useQuery({ ...onlineOrderQuery(payment ? id : null), ...untilRead });
  const posOrderId = order?.paymentStatus === 'PAID' ? order.convertedToPosOrderId : null;
  useEffect(() => {
    if (order) passOnToSale(order);
  }, [order]);
  useEffect(() => {
    if (posOrderId) void client.invalidateQueries({ queryKey: ooKeys.lists() });
  }, [client, posOrderId]);
  if (!payment) return null;
  return {
    payment: { ...payment, amount: String(payment.amount), tip: '0' },
    takenBy: payment.takenBy ?? null,
    /** The sale that it has become, once that is known. */
    posOrderId,
  };
}
