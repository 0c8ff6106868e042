import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { untilRead } from '@/core/cache/untilRead';
import { orderPath } from '@/domain/orders/ordersApi';
import type { OrderPayment } from './types';

export const fetchPayments = (orderId: string, signal?: AbortSignal) =>
  apiClient.get(orderPath(orderId, 'payments'), { signal }).json<{ items: OrderPayment[] }>();

export const paymentsQuery = (orderId: string | null | undefined) =>
  queryOptions({
    queryKey: [...orderKeys.detail(orderId), 'payments'],
    queryFn: orderId ? ({ signal }) => fetchPayments(orderId, signal) : skipToken,
  });

export const useOrderPayments = (orderId: string | null | undefined) =>
  useQuery({ ...paymentsQuery(orderId), ...untilRead });

/** Without its surcharge, people have to look at another total, so a failure is no answer yet. */
const askTwice = <Answer>(ask: () => Promise<Answer>) => ask().catch(ask);

/** Puts the method's surcharge on the order, in place of one that it already has. */
export const applyPaymentSurcharge = (orderId: string, paymentMethodId: string) =>
  askTwice(() =>
    apiClient
      .post(orderPath(orderId, 'payment-surcharge'), { json: { paymentMethodId } })
      .json<unknown>(),
  );

type SurchargedLine = { paymentMethodId: string; baseAmount: number };

/** Of several payments at once. Each has its surcharge at its own place in the answer. */
export const applyPaymentSurchargeLines = (orderId: string, lines: readonly SurchargedLine[]) =>
  askTwice(() =>
    apiClient
      .post(orderPath(orderId, 'payment-surcharge/lines'), { json: { lines } })
      .json<{ lines: { surchargeAmount: string | number }[] }>(),
  );
