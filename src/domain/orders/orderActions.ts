import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { canCancel, canVoid } from './orderStatus';
import type { PosOrder, ServerAmount } from './types';

type Status = string | null | undefined;
type MaybeAmount = ServerAmount | null | undefined;

const CLOSED: readonly Status[] = ['COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'];
const NOT_REFUNDABLE: readonly Status[] = ['VOIDED', 'CANCELLED', 'REFUNDED'];
export const IN_KITCHEN: readonly Status[] = ['PREPARING', 'READY', 'DELIVERED'];
const OPEN_FOR_ITEMS: readonly Status[] = [
  'PENDING',
  'PREPARING',
  'READY',
  'AWAITING_PICKUP',
  'AWAITING_DELIVERY',
];

export const isClosed = (status: Status) => CLOSED.includes(status);

/** NaN without a readable total: no comparison holds for it, so no action on money is offered. */
export const balanceDue = (total: MaybeAmount, amountPaid: MaybeAmount) =>
  Decimal.max(amountOf(total).minus(paidOf(amountPaid)), 0).toNumber();

/** What is left to pay of an order, as the server tells it. */
export const dueOf = ({ total, amountPaid }: Pick<PosOrder, 'total' | 'amountPaid'>) =>
  balanceDue(total, amountPaid);

export const isChargeable = (status: Status, total: MaybeAmount, amountPaid: MaybeAmount) =>
  !isClosed(status) && balanceDue(total, amountPaid) > 0;

/** Whether the money is in. There are no coins below one peso. */
export const isPaid = ({
  status,
  total,
  amountPaid,
}: Pick<PosOrder, 'status' | 'total' | 'amountPaid'>) =>
  status === 'COMPLETED' ||
  (paidOf(amountPaid).greaterThan(0) && balanceDue(total, amountPaid) < 1);

/** Only for `ordersHaveCentavos`: paid but for the last of them, until which the order stays open. */
export const lacksCentavos = (order: Pick<PosOrder, 'status' | 'total' | 'amountPaid'>) =>
  isPaid(order) && isChargeable(order.status, order.total, order.amountPaid);

/** Whether nothing is left to pay. Whether the status allows it is up to `canComplete`. */
export const isCompletable = (total: MaybeAmount, amountPaid: MaybeAmount) =>
  balanceDue(total, amountPaid) === 0;

/** An order with any payment on it can only be refunded. */
export const isVoidable = (status: Status, amountPaid: MaybeAmount) =>
  canVoid(status) && paidOf(amountPaid).lessThanOrEqualTo(0);

export const isCancellable = (status: Status, amountPaid: MaybeAmount) =>
  canCancel(status) && paidOf(amountPaid).lessThanOrEqualTo(0);

export const isRefundable = (status: Status, amountPaid: MaybeAmount) =>
  !NOT_REFUNDABLE.includes(status) && paidOf(amountPaid).greaterThan(0);

/** Once the kitchen has the order, cancelling it takes the right to void. */
export const cancelNeedsVoidPermission = (status: Status) => IN_KITCHEN.includes(status);

export const canAddItems = (status: Status) => OPEN_FOR_ITEMS.includes(status);

/** Guests who have had their order get another one beside it. */
export const canOrderMore = ({ status, tableId }: Pick<PosOrder, 'status' | 'tableId'>) =>
  canAddItems(status) || (Boolean(tableId) && !isClosed(status));

const paidOf = (amountPaid: MaybeAmount) => amountOf(amountPaid ?? 0);

/** Read as a number first, which turns everything unreadable into NaN instead of throwing. */
const amountOf = (amount: MaybeAmount) => toDecimal(Number(amount ?? Number.NaN));
