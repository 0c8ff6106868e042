import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import { fetchOrderSplits } from '../../order-splits/fetchOrderSplits';
import { isPending } from '../../order-splits/splitPayments';
import { noteOwnPayment } from '../../payments/ownPayments';
import { detailsOf } from '../../payments/tender/paymentDetails';
import type { CreatePaymentDto, OrderPayment, Taker } from '../../payments/types';
import {
  noteUnheardPayment,
  type UnheardPayment,
  unheardPaymentOf,
} from '../../payments/unheardPayments';
import { unheardChargeFor } from '../../payments/unheardTables';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import { isSameSum } from '../payment/refuseOtherTotal';
import { settleAccountCards } from '../payment/settleGiftCard';
import { colleagueOf } from '../payment/whoTookIt';

/** Its guests may have paid it. */
export type FoundPayment = {
  payment: OrderPayment;
  /** False where it may be for another part. */
  isOnlyOne?: boolean;
  /** A colleague has begun it while the account was open here. */
  isOfMeanwhile?: boolean;
  /** What was sent, where the server has never heard of it. */
  unheard?: CreatePaymentDto;
  /** Who may have its money in a till of their own. What the server has counts for whoever began it. */
  colleague?: Taker | null;
};

/**
 * The latest payment of an account that was begun and never completed. That of a part which was paid after all,
 * as when two devices charged it at once, says nothing about who is left.
 */
export async function findBegunPayment(orderId: string): Promise<FoundPayment | undefined> {
  const begun = await settleAccountCards(orderId);
  if (begun.length === 0) return findUnheard(orderId, orderId);
  const [{ total, amountPaid }, splits] = await Promise.all([
    fetchOrderById(orderId),
    fetchOrderSplits(orderId),
  ]);
  const due = balanceDue(total, amountPaid);
  const paidParts = splits.filter(({ status }) => status === 'PAID');
  const payment = begun.findLast(({ amount }) => {
    const isFor = (sum: number | string) => isSameSum(Number(amount), Number(sum));
    return isFor(due) || !paidParts.some((part) => isFor(part.total));
  });
  return payment ? { payment } : findUnheard(orderId, orderId);
}

/**
 * The latest payment of one part of a divided bill that was begun and never completed. Nothing but its sum tells whose
 * a payment was.
 */
export async function findBegunPart(
  orderId: string,
  splitId: string,
): Promise<FoundPayment | undefined> {
  const begun = await settleAccountCards(orderId);
  const parts = begun.length > 0 ? await fetchOrderSplits(orderId) : [];
  const part = parts.find((one) => one.id === splitId && isPending(one));
  const isAsMuch = (sum: number | string) => isSameSum(Number(sum), Number(part?.total));
  const payment = part && begun.findLast(({ amount }) => isAsMuch(amount));
  if (!payment) return findUnheard(orderId, splitId);
  // Also one that was paid since: the guest may have been charged anew.
  const isOnlyOne = parts.filter(({ total }) => isAsMuch(total)).length === 1;
  return { payment, isOnlyOne };
}

/** One that this device has sent in vain, as far as anybody knows. */
async function findUnheard(orderId: string, accountId: string): Promise<FoundPayment | undefined> {
  const known = unheardPaymentOf(accountId);
  if (!known) return undefined;
  const { takenBy, isByCard, orderId: _known, ...unheard } = known;
  const arrived = isByCard
    ? undefined
    : await findPayment(send, orderPath(orderId, 'payments'), unheard);
  if (arrived?.isCertain) noteOwnPayment(arrived.id, unheard.offlineId);
  // Nobody has lost anything by a card that was never asked.
  if (isByCard || arrived) {
    noteUnheardPayment(accountId, null);
    return undefined;
  }
  return { payment: asListed(unheard), unheard, colleague: await colleagueOf(takenBy) };
}

/** One that was to pay for the whole table, and that nobody has heard of. Only the table can be charged with it. */
export async function findTablePayment(orderId: string, received: number) {
  const known = unheardChargeFor(orderId, received);
  if (!known) return undefined;
  const { payment, total, takenBy } = known;
  const amount = total - (payment.tip ?? 0);
  const listed = asListed({ ...payment, amount, offlineId: orderId });
  return { payment: listed, colleague: await colleagueOf(takenBy) };
}

function asListed(payment: UnheardPayment): OrderPayment {
  const { offlineId: id, paymentMethodId, amount, tip = 0 } = payment;
  const sums = { amount: String(amount), tip: String(tip) };
  return { ...detailsOf(payment), id, paymentMethodId, ...sums, status: 'PENDING' };
}
