import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { fetchAllPages } from '@/core/cache/pagedList';
import { toSafeDecimal } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { deliveryAssignmentKeys } from '@/domain/orders/couriers/courierKeys';
import { deliveryByOrderQuery } from '@/domain/orders/couriers/courierQueries';
import type { PosOrder } from '@/domain/orders/types';
import { methodsQuery } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { offlineIdOf } from '@/domain/sales/payments/ownPayments';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import type { OrderPayment } from '@/domain/sales/payments/types';

type Till = Pick<PosSession, 'id' | 'locationId'> & Partial<Pick<PosSession, 'closedAt'>>;

/** One order that a courier took to its customer, who paid for it in cash at the door. */
export type CashTrip = {
  tillId: string;
  courierId: string;
  assignedAt: string;
  /** In pesos. */
  cash: number;
};

/**
 * The cash that couriers took at the door for the orders of a till. The till counts it as its own from
 * the moment of delivery, wherever the money is.
 */
export const doorCashQuery = ({ id, locationId, closedAt }: Till) =>
  queryOptions({
    queryKey: [...deliveryAssignmentKeys.doorCash(id), Boolean(closedAt)],
    queryFn: async ({ client, signal }): Promise<CashTrip[]> => {
      const orders = await fetchAllPages<PosOrder>('pos-orders', { sessionId: id }, signal);
      const paid = orders.items.filter(
        ({ diningMode, amountPaid, status }) =>
          diningMode === 'DELIVERY' &&
          // Some services take off what has gone back.
          (status === 'REFUNDED' || toSafeDecimal(amountPaid).greaterThan(0)),
      );
      if (paid.length === 0) return [];
      const methods = await client.fetchQuery(methodsQuery(locationId));
      const cashMethods = new Set(
        methods.filter(({ type }) => tenderKind(type).isCash).map((method) => method.id),
      );
      const trips = await Promise.all(paid.map((order) => readTrip(client, order.id, cashMethods)));
      return trips.flatMap((trip) => (trip && trip.cash > 0 ? { ...trip, tillId: id } : []));
    },
    // Nothing of a till is delivered any more once it has closed.
    staleTime: closedAt ? Number.POSITIVE_INFINITY : 0,
    retry: false,
  });

async function readTrip(client: QueryClient, orderId: string, cashMethods: ReadonlySet<string>) {
  const delivery = await client.fetchQuery({
    ...deliveryByOrderQuery(orderId),
    staleTime: ({ state }) => (state.data?.status === 'DELIVERED' ? Number.POSITIVE_INFINITY : 0),
    retry: false,
  });
  if (delivery?.status !== 'DELIVERED' || !delivery.courierId) return null;
  const { items } = await client.fetchQuery({
    // Apart from what screens show of the order, which may be from before it was paid.
    queryKey: [...deliveryAssignmentKeys.byOrder(orderId), 'payments'],
    queryFn: ({ signal }) => fetchPayments(orderId, signal),
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  });
  const cash = items
    .filter(({ paymentMethodId }) => cashMethods.has(paymentMethodId))
    .filter((payment) => isTaken(payment) && !isInDrawer(payment))
    // What goes back comes out of a drawer, or by transfer: the courier still has all of it.
    .reduce((sum, { amount, tip }) => sum.plus(amount).plus(toSafeDecimal(tip)), toSafeDecimal(0));
  const { courierId, assignedAt } = delivery;
  return { courierId, assignedAt: assignedAt ?? '', cash: cash.toNumber() };
}

const TAKEN: readonly string[] = ['COMPLETED', 'PARTIALLY_REFUNDED', 'REFUNDED'];

const isTaken = ({ status }: OrderPayment) => TAKEN.includes(status);

/** Who takes money at a till names the payment; what is paid at the door has no such name. */
const isInDrawer = ({ id, offlineId }: OrderPayment) => Boolean(offlineId || offlineIdOf(id));
