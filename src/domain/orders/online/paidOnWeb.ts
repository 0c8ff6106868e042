import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { toDecimal } from '@/core/money/money';
import { deliveryByOrderQuery } from '../couriers/courierQueries';
import { balanceDue, isClosed } from '../orderActions';
import { isOnlineOriginChannel } from '../orderLabels';
import { CALLED_OFF } from '../orderStatus';
import type { PosOrder, ServerAmount } from '../types';
import { lookBriefly, type Readings } from './lookBriefly';
import { readSalesAgain, webOrderOf } from './webOrderOf';

/*
 * What guests pay on the web is a payment of the sale that their order becomes, or it stays on the web order alone: then
 * the sale looks unpaid, and they would be charged again. Wherever sales are read, it counts as received.
 */

/**
 * What sales have received on the web alone, by their ids; null where nobody could look. Events and answers to writes
 * don't tell.
 */
const received = new Map<string, number | null>();

/** Sales that the service takes for unpaid all the same, and doesn't close. */
const uncounted = new Set<string>();

/**
 * Sales that still had no payment once this device knew their web orders to be paid: what tills take from then on is for
 * something else. What came in during the first look may be what those orders count as paid for.
 */
const seenWithout = new Set<string>();

type Payment = {
  amount: ServerAmount;
  status: string;
  createdAt?: string;
  offlineId?: string | null;
};

const isOwed = ({ total, amountPaid }: Pick<PosOrder, 'total' | 'amountPaid'>) =>
  balanceDue(total, amountPaid) >= 1;

/** Sales as the service tells them, with what they have received on the web alone. */
export async function countWebPayments(
  sales: readonly PosOrder[],
  kind: Readings = 'lists',
  /** As they are at this moment, also where they are closed. */
  isReadNow = false,
): Promise<PosOrder[]> {
  const inDoubt = sales.filter((sale) => isInDoubt(sale) && (isReadNow || !isClosed(sale.status)));
  if (inDoubt.length > 0) {
    const looks = Promise.allSettled(inDoubt.map((sale) => look(sale, isReadNow)));
    // Without an answer, they stay as they were known.
    await lookBriefly(looks, kind);
    for (const { id } of inDoubt) if (!received.has(id)) received.set(id, null);
    const told = inDoubt.map(({ id }) => received.get(id));
    void looks.then(() => {
      // Lists are read seldom while events tell what changes.
      const isNews = inDoubt.some(({ id }, place) => received.get(id) !== told[place]);
      if (isNews) readSalesAgain(queryClient, orderKeys.all);
    });
  }
  return sales.map(withWebPayment);
}

const isInDoubt = (sale: PosOrder) =>
  isOnlineOriginChannel(sale.channel) && !CALLED_OFF.includes(sale.status) && isOwed(sale);

async function look(sale: PosOrder, isReadNow: boolean) {
  if (!hasPaidOnWeb(sale.id)) seenWithout.delete(sale.id);
  else if (hasNoPayment(sale)) seenWithout.add(sale.id);
  const order = await webOrderOf(queryClient, sale, { isReadNow });
  const known = received.get(sale.id) ?? 0;
  if (!order) return note(sale.id, known);
  const paid = order.paymentStatus === 'PAID' ? Number(order.total) : 0;
  const isOfSale = paid > 0 && (await hasPaymentsOf(sale, paid, known > 0));
  note(sale.id, isOfSale ? 0 : paid);
}

const note = (saleId: string, paid: number) =>
  received.set(saleId, uncounted.has(saleId) ? null : paid);

export const hasPaidOnWeb = (saleId: string) => Boolean(received.get(saleId));

/** From now on, it counts as one that nobody could look up, and the sale can be charged. */
export function distrustWebPayment(saleId: string) {
  uncounted.add(saleId);
  received.set(saleId, null);
}

/** Events may leave it out. */
const hasNoPayment = ({ amountPaid }: PosOrder) => amountPaid !== undefined && !Number(amountPaid);

/**
 * Whether a sale has itself received what its web order came to, even if some of that has gone back since. That was paid
 * first: later payments are for what was added. At the till it may have come to something else, as with a discount.
 */
async function hasPaymentsOf(
  sale: PosOrder,
  amount: number,
  /** It was seen without them. */
  hadNone: boolean,
) {
  if (hasNoPayment(sale)) return false;
  const path = `pos-orders/${encodeURIComponent(sale.id)}/payments`;
  const [{ items }, isBrought] = await Promise.all([
    apiClient.get(path).json<{ items: Payment[] }>(),
    wasBrought(sale),
  ]);
  // What went back entirely may have come in before: some services then call the sale unpaid.
  const isForOther = ({ offlineId, status }: Payment) =>
    offlineId && status !== 'REFUNDED' && hadNone && seenWithout.has(sale.id);
  const complete = items
    .filter((payment) => payment.status !== 'PENDING' && !isForOther(payment))
    .sort((a, b) => (a.createdAt ?? '').localeCompare(b.createdAt ?? ''));
  // Not every service names them. Where some have a name, what lacks it comes from no till.
  const isUnnamed = hadNone && !items.some(({ offlineId }) => offlineId);
  const mayBeOfTill = ({ offlineId }: Payment) =>
    offlineId || isBrought || (isUnnamed && offlineId === undefined);
  let sum = toDecimal(0);
  return complete.some((payment) => {
    sum = sum.plus(payment.amount);
    const isSameSum =
      sum.minus(amount).abs().lessThan(1) && !(isForMore(sale, payment) && mayBeOfTill(payment));
    return isSameSum || totalBefore(sale, payment.createdAt).minus(sum).lessThan(1);
  });
}

/** Taken after something was added, at a till, which has named it, or at the door: it may be for a second helping. */
const isForMore = ({ createdAt, items }: PosOrder, { createdAt: paidAt = '' }: Payment) =>
  items.some((item) => item.createdAt > createdAt && item.createdAt < paidAt);

/** Whether a courier may have taken money for it. */
async function wasBrought({ id, diningMode }: PosOrder) {
  if (diningMode !== 'DELIVERY') return false;
  const query = { ...deliveryByOrderQuery(id), staleTime: 0 };
  const trip = await queryClient.fetchQuery(query).catch(() => null);
  return trip?.status === 'DELIVERED';
}

/** Without what was ordered since. */
const totalBefore = ({ total, items }: PosOrder, time = '') =>
  items
    .filter(({ createdAt }) => time !== '' && createdAt > time)
    .reduce((sum, { lineTotal }) => sum.minus(lineTotal), toDecimal(total));

/** The same for an event or an answer, as far as it is known. */
export function withWebPayment<Sale extends Partial<PosOrder>>(sale: Sale): Sale {
  const { id = '', total, amountPaid, paidOnWeb } = sale;
  const paid = received.get(id);
  if (paid === undefined || paid === 0 || paidOnWeb || total === undefined) return sale;
  if (!isOwed({ total, amountPaid })) {
    // Its payment has come in late, and what is added from now on isn't paid yet.
    received.delete(id);
    uncounted.delete(id);
    return sale;
  }
  if (paid === null) return { ...sale, paidOnWeb: null };
  const amount = toDecimal(amountPaid ?? 0).plus(paid);
  return { ...sale, amountPaid: amount.toFixed(2), paidOnWeb: paid };
}

/** What was paid at the branch: only that can be given back with a refund. */
export const paidHere = ({ amountPaid, paidOnWeb }: Pick<PosOrder, 'amountPaid' | 'paidOnWeb'>) =>
  toDecimal(amountPaid ?? 0)
    .minus(paidOnWeb ?? 0)
    .toNumber();
