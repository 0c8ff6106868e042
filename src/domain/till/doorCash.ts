import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { fetchAllPages } from '@/core/cache/pagedList';
import { toSafeDecimal } from '@/core/money/money';
import { deliveryAssignmentKeys } from '@/domain/orders/couriers/courierKeys';
import { deliveryByOrderQuery } from '@/domain/orders/couriers/courierQueries';
import type { PosOrder } from '@/domain/orders/types';
import { methodsQuery } from '@/domain/sales/payment-methods/paymentMethodQueries';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import type { PosSession } from './types';

type Till = Pick<PosSession, 'id' | 'locationId'>;

/** In pesos, by the courier's id. */
export type DoorCash = Readonly<Record<string, number>>;

/**
 * The cash that was paid for the orders of a till which couriers delivered. The till counts it as its own from
 * the moment of delivery, wherever the money is.
 */
export const doorCashQuery = ({ id, locationId }: Till) =>
  queryOptions({
    queryKey: deliveryAssignmentKeys.doorCash(id),
    queryFn: async ({ client, signal }): Promise<DoorCash> => {
      const orders = await fetchAllPages<PosOrder>('pos-orders', { sessionId: id }, signal);
      const paid = orders.items.filter(
        ({ diningMode, amountPaid }) =>
          diningMode === 'DELIVERY' && toSafeDecimal(amountPaid).greaterThan(0),
      );
      if (paid.length === 0) return {};
      const methods = await client.fetchQuery(methodsQuery(locationId));
      const cashMethods = new Set(
        methods.filter(({ type }) => tenderKind(type).isCash).map((method) => method.id),
      );
      const trips = await Promise.all(
        paid.map((order) => readTrip(client, order.id, cashMethods, signal)),
      );
      const cash: Record<string, number> = {};
      for (const { courierId, amount } of trips) {
        if (courierId && amount > 0) cash[courierId] = (cash[courierId] ?? 0) + amount;
      }
      return cash;
    },
    staleTime: 0,
    retry: false,
  });

async function readTrip(
  client: QueryClient,
  orderId: string,
  cashMethods: ReadonlySet<string>,
  signal: AbortSignal,
) {
  const delivery = await client.fetchQuery({
    ...deliveryByOrderQuery(orderId),
    staleTime: ({ state }) => (state.data?.status === 'DELIVERED' ? Number.POSITIVE_INFINITY : 0),
    retry: false,
  });
  if (delivery?.status !== 'DELIVERED') return { courierId: null, amount: 0 };
  const { items } = await fetchPayments(orderId, signal);
  const amount = items
    .filter(({ paymentMethodId, status }) => cashMethods.has(paymentMethodId) && isTaken(status))
    .reduce(
      (sum, payment) =>
        sum
          .plus(payment.amount)
          .plus(toSafeDecimal(payment.tip))
          .minus(toSafeDecimal(payment.refundedAmount)),
      toSafeDecimal(0),
    );
  return { courierId: delivery.courierId, amount: amount.toNumber() };
}

const isTaken = (status: string) => status === 'COMPLETED' || status === 'PARTIALLY_REFUNDED';
