import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { fetchOrderSplits } from '../../order-splits/fetchOrderSplits';
import { isPending } from '../../order-splits/splitPayments';
import type { OrderPayment } from '../../payments/types';
import { isSameSum } from '../payment/refuseOtherTotal';
import { settleAccountCards } from '../payment/settleGiftCard';

/**
 * The latest payment of an account that was begun and never completed: its guests may have paid it. That of a
 * part which was paid after all, as when two devices charged it at once, says nothing about who is left.
 */
export async function findBegunPayment(orderId: string): Promise<OrderPayment | undefined> {
  const begun = await settleAccountCards(orderId);
  if (begun.length === 0) return undefined;
  const [{ total, amountPaid }, splits] = await Promise.all([
    fetchOrderById(orderId),
    fetchOrderSplits(orderId),
  ]);
  const due = balanceDue(total, amountPaid);
  const paidParts = splits.filter(({ status }) => status === 'PAID');
  return begun.findLast(({ amount }) => {
    const isFor = (sum: number | string) => isSameSum(Number(amount), Number(sum));
    return isFor(due) || !paidParts.some((part) => isFor(part.total));
  });
}

/** The same for one part of a divided bill. Nothing but its sum tells whose a payment was. */
export async function findBegunPart(orderId: string, splitId: string) {
  const begun = await settleAccountCards(orderId);
  if (begun.length === 0) return undefined;
  const parts = await fetchOrderSplits(orderId);
  const part = parts.find((one) => one.id === splitId && isPending(one));
  const isAsMuch = (sum: number | string) => isSameSum(Number(sum), Number(part?.total));
  const payment = part && begun.findLast(({ amount }) => isAsMuch(amount));
  // Also one that was paid since: the guest may have been charged anew.
  return (
    payment && { payment, isOnlyOne: parts.filter(({ total }) => isAsMuch(total)).length === 1 }
  );
}
