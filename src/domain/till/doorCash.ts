import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { withinLimit } from '@/core/api/timeLimit';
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
import { handedOverBy, noteHandedOver, tillBefore } from './ordersHandedOver';
import { sessionsQuery } from './tillQueries';

/** A closing waits for it. */
const TILLS_MS = 3000;

type Till = Pick<PosSession, 'id' | 'locationId' | 'openedAt'> &
  Partial<Pick<PosSession, 'closedAt'>>;

/** One order that a courier took to its customer, who paid for it in cash at the door. */
export type CashTrip = {
  orderId: string;
  /** On which it was booked: another one may have the order by now. Null for one that nobody knows. */
  tillId: string | null;
  courierId: string;
  assignedAt: string;
  /** In pesos. */
  cash: number;
};

/** To be called when a till hands an order over: what a courier has taken for it stays with that till. */
export async function keepDoorCash(client: QueryClient, order: PosOrder, till: Till) {
  if (order.diningMode !== 'DELIVERY') return;
  const [trip] = await readTrips(client, [order], till);
  if (trip?.tillId) noteHandedOver(order, trip.tillId);
}

/**
 * The cash that couriers took at the door for the orders that a till has, or had. The till on which it was booked
 * counts it as its own from the moment of delivery, wherever the money is.
 */
export const doorCashQuery = (till: Till) => {
  const { id, closedAt } = till;
  return queryOptions({
    queryKey: [...deliveryAssignmentKeys.doorCash(id), Boolean(closedAt)],
    queryFn: async ({ client, signal }): Promise<CashTrip[]> => {
      const orders = await fetchAllPages<PosOrder>('pos-orders', { sessionId: id }, signal);
      // What has gone back, or is owed again, leaves an order without a payment, and its cash with the courier.
      const delivered = orders.items.filter(({ diningMode }) => diningMode === 'DELIVERY');
      const left = handedOverBy(id).filter(
        (one) => !delivered.some((order) => order.id === one.id),
      );
      return readTrips(client, [...delivered, ...left], till);
    },
    // Nothing of a till is delivered any more once it has closed.
    staleTime: closedAt ? Number.POSITIVE_INFINITY : 0,
    retry: false,
  });
};

type Order = Pick<PosOrder, 'id' | 'orderNumber'>;

/** `till` has these orders, or had them. */
async function readTrips(client: QueryClient, orders: readonly Order[], till: Till) {
  if (orders.length === 0) return [];
  const methods = await client.fetchQuery(methodsQuery(till.locationId));
  const cashMethods = new Set(
    methods.filter(({ type }) => tenderKind(type).isCash).map((method) => method.id),
  );
  const read = await Promise.all(orders.map((order) => readTrip(client, order, cashMethods)));
  const trips = read.filter((trip) => trip !== null);
  const isNamed = trips.every(({ tillId }) => tillId);
  const tills = isNamed ? [] : await readTills(client, till.locationId);
  return trips.map(({ order, tillId, paidAt, ...trip }): CashTrip => {
    // The order has come from an earlier till.
    const usual = Date.parse(paidAt) < Date.parse(till.openedAt) ? null : till.id;
    const known = tillId || tillBefore(order, { tills, paidAt });
    return { ...trip, orderId: order.id, tillId: known || usual };
  });
}

/** What is known of them where the list is refused or slow: most orders never change their till. */
async function readTills(client: QueryClient, branchId: string): Promise<readonly PosSession[]> {
  const query = sessionsQuery(branchId);
  const reading = client.fetchQuery({ ...query, staleTime: 0 });
  await withinLimit(reading, { milliseconds: TILLS_MS }).catch(() => undefined);
  return client.getQueryData(query.queryKey) ?? [];
}

async function readTrip(client: QueryClient, order: Order, cashMethods: ReadonlySet<string>) {
  const delivery = await client.fetchQuery({
    ...deliveryByOrderQuery(order.id),
    staleTime: ({ state }) => (state.data?.status === 'DELIVERED' ? Number.POSITIVE_INFINITY : 0),
    retry: false,
  });
  if (delivery?.status !== 'DELIVERED' || !delivery.courierId) return null;
  const { items } = await client.fetchQuery({
    // Apart from what screens show of the order, which may be from before it was paid.
    queryKey: [...deliveryAssignmentKeys.byOrder(order.id), 'payments'],
    queryFn: ({ signal }) => fetchPayments(order.id, signal),
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  });
  const payments = items
    .filter(({ paymentMethodId }) => cashMethods.has(paymentMethodId))
    .filter((payment) => isTaken(payment) && !isInDrawer(payment));
  const [first] = payments;
  if (!first) return null;
  const cash = payments
    // What goes back comes out of a drawer, or by transfer: the courier still has all of it.
    .reduce((sum, { amount, tip }) => sum.plus(amount).plus(toSafeDecimal(tip)), toSafeDecimal(0));
  return {
    order,
    /** Where the server tells. */
    tillId: first.sessionId,
    paidAt: first.createdAt ?? '',
    courierId: delivery.courierId,
    assignedAt: delivery.assignedAt ?? '',
    cash: cash.toNumber(),
  };
}

const TAKEN: readonly string[] = ['COMPLETED', 'PARTIALLY_REFUNDED', 'REFUNDED'];

const isTaken = ({ status }: OrderPayment) => TAKEN.includes(status);

/** Who takes money at a till names the payment; what is paid at the door has no such name. */
const isInDrawer = ({ id, offlineId }: OrderPayment) => Boolean(offlineId || offlineIdOf(id));
