import { isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import {
  exceedsBalance,
  hidesChargeButton,
  isCertainlyCharged,
  isPending,
} from '@/domain/sales/order-splits/splitPayments';
import type { OrderSplit } from '@/domain/sales/order-splits/types';

/** What can be done with a part; nothing once it, or its order, is closed. */
export type PartStep =
  | 'closed'
  | 'charge'
  | 'close-free'
  | 'confirming'
  | 'confirm-charged'
  | 'confirm-maybe-charged'
  | 'leave-to-balance';

/** A part that this device has charged and the server doesn't count as paid yet. */
export type ChargeMark = 'confirming' | 'unconfirmed';

type Situation = {
  order: Pick<PosOrder, 'status' | 'total' | 'amountPaid'>;
  pending: OrderSplit[];
  unattributed: number;
  mark?: ChargeMark;
};

export function partStep(
  split: OrderSplit,
  { order, pending, unattributed, mark }: Situation,
): PartStep {
  if (!isPending(split)) return 'closed';
  if (mark === 'confirming') return 'confirming';
  if (Number(split.total) === 0) return 'close-free';
  const isRemembered = mark === 'unconfirmed';
  if (isCertainlyCharged(split, pending, unattributed, isRemembered)) return 'confirm-charged';
  if (hidesChargeButton(split, unattributed, isRemembered)) return 'confirm-maybe-charged';
  if (isClosed(order.status)) return 'closed';
  return exceedsBalance(split, order) ? 'leave-to-balance' : 'charge';
}
