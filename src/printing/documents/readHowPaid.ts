/*
 * Gathers how an order was paid, from what is at hand or else from the server, and lets `howPaid`
 * word it. Slow or failed reads never hold up the receipt: it then says less. A payment made
 * online is put before the others.
 */
import { type QueryClient, queryOptions, skipToken } from '@tanstack/react-query';
import { withinLimit } from '@/core/api/timeLimit';
import { orderKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { changeGivenOf } from '@/domain/sales/payments/changeGiven';
import { methodsQuery } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { takenJustNow } from '@/domain/sales/payments/takenJustNow';
import { isOwed } from './formatReceipt';
import { type HowPaid, howPaid, isReceived } from './howPaid';

/** The guest waits for the paper. */
const READING_MS = 3000;

/** How an order was paid, for its receipt. Nothing for what is still owed. */
export async function readHowPaid(client: QueryClient, order: PrintedOrder): Promise<HowPaid> {
  if (isOwed(order)) return {};
  const { activeBranchId } = useCurrentUserStore.getState();
  // A failure and a timeout both become null, so `Promise.all` below can't reject because of
  // either read.
  const inTime = <Answer>(reading: Promise<Answer>) =>
    withinLimit(reading, { milliseconds: READING_MS }).catch(() => null);
  // Payments at hand spare the request. An offline order has none to ask for and counts as having
  // no payments.
  const known = order.paid?.payments ?? takenJustNow(order.id, order.amountPaid ?? order.total);
  const [payments, methods] = await Promise.all([
    known ?? (order.id === OFFLINE_ORDER_ID ? [] : inTime(readPayments(order.id))),
    inTime(client.ensureQueryData(methodsQuery(activeBranchId ?? undefined))),
  ]);
  const change = order.paid?.change ?? changeGivenOf(order.id);
  // Null payments mean that the read failed, so nothing is said, not even the online payment.
  // Missing methods only cost names and the change.
  return payments ? withWebPayment(howPaid(payments, methods ?? [], change), order) : {};
}

/** What the guest has paid before, where that is no payment of the sale. */
const withWebPayment = (paid: HowPaid, { paidOnWeb }: PrintedOrder): HowPaid =>
  paidOnWeb
    ? {
        ...paid,
        payments: [
          { method: 'Pago en línea', amount: paidOnWeb.toFixed(2) },
          ...(paid.payments ?? []),
        ],
      }
    : paid;

/**
 * Its key lies under that of the order's detail, so invalidating the detail reaches it too.
 * Without an order the query doesn't run.
 */
export const howPaidQuery = (order: PosOrder | undefined) =>
  queryOptions({
    queryKey: [...orderKeys.detail(order?.id), 'how-paid'],
    queryFn: order ? ({ client }) => readHowPaid(client, order) : skipToken,
  });

const readPayments = async (orderId: string) =>
  (await fetchPayments(orderId)).items.filter(isReceived);
