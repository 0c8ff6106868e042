import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { untilRead } from '@/core/cache/untilRead';
import { mayBeDone } from '@/core/errors/failedWrite';
import { onlineOrderQuery, ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { takerHere } from '@/domain/sales/checkout/payment/whoTookIt';
import {
  notePaymentFirst,
  noteUnheardPayment,
  useUnheardPayment,
} from '@/domain/sales/payments/unheardPayments';

type Charged = Pick<OnlineOrder, 'id' | 'total'>;

/** The device knows of the charge before its request leaves, until somebody has heard what came of it. */
export async function chargeKept<Answer>(
  { id, total }: Charged,
  paymentMethodId: string,
  charge: () => Promise<Answer>,
): Promise<Answer> {
  const payment = { paymentMethodId, amount: Number(total), offlineId: id };
  await notePaymentFirst(id, { ...payment, takenBy: takerHere() ?? undefined });
  try {
    const answer = await charge();
    noteUnheardPayment(id, null);
    return answer;
  } catch (error) {
    if (!mayBeDone(error)) noteUnheardPayment(id, null);
    throw error;
  }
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
