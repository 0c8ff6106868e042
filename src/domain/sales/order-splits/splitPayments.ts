import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { balanceDue, isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { OrderSplit } from './types';

type PaidOrder = Pick<PosOrder, 'total' | 'amountPaid'>;
type PartAmount = Pick<OrderSplit, 'total' | 'status'>;

/** Sums of recorded amounts may be off by this. */
export const TOLERANCE = 0.005;

/** Money is taken to be for a part when they differ by no more than this: shares are whole pesos. */
const HALF_PESO = 0.5;

/** There are no coins below this. */
const ONE_PESO = 1;

export const isLive = ({ status }: Pick<OrderSplit, 'status'>) => status !== 'CANCELLED';
export const isPending = ({ status }: Pick<OrderSplit, 'status'>) => status === 'PENDING';
const isPaid = ({ status }: Pick<OrderSplit, 'status'>) => status === 'PAID';

const confirmedOf = (splits: readonly PartAmount[]) =>
  splits.filter(isPaid).reduce((sum, { total }) => sum.plus(total), toDecimal(0));

export function splitChargeSummary(
  { total }: Pick<PosOrder, 'total'>,
  liveSplits: readonly PartAmount[],
) {
  const charged = confirmedOf(liveSplits);
  return {
    orderTotal: Number(total),
    charged: charged.toNumber(),
    pending: Decimal.max(toDecimal(total).minus(charged), 0).toNumber(),
    paidCount: liveSplits.filter(isPaid).length,
    partCount: liveSplits.length,
  };
}

/** Whether the order has become cheaper since it was divided, so that this part can't be paid whole. */
export const exceedsBalance = ({ total }: Pick<PartAmount, 'total'>, order: PaidOrder): boolean =>
  Number(total) - balanceDue(order.total, order.amountPaid) > TOLERANCE;

/** What is left to pay of an order when none of its parts is. */
export function balanceBeyondParts(
  { status, total, amountPaid }: PaidOrder & Pick<PosOrder, 'status'>,
  splits: readonly PartAmount[],
): number {
  const balance = balanceDue(total, amountPaid);
  return balance >= ONE_PESO && !isClosed(status) && !splits.some(isPending) ? balance : 0;
}

/** Whether the parts still add up to the order. */
export const coversOrder = (splits: readonly PartAmount[], { total }: Pick<PosOrder, 'total'>) =>
  splits
    .reduce((rest, split) => rest.minus(split.total), toDecimal(total))
    .abs()
    .lessThan(ONE_PESO);

/** What the order has received and no confirmed part accounts for. */
export const unattributedPaid = (
  { amountPaid }: Pick<PaidOrder, 'amountPaid'>,
  splits: readonly PartAmount[],
) => Decimal.max(toDecimal(amountPaid ?? 0).minus(confirmedOf(splits)), 0).toNumber();

/** Whether that money could be this part's. */
export const isCoveredBy = (unattributed: number, { total }: Pick<PartAmount, 'total'>) =>
  Number(total) <= unattributed + HALF_PESO;

/** A part that may have been charged already must not be charged again. */
export const hidesChargeButton = (split: PartAmount, unattributed: number, isRemembered: boolean) =>
  isPending(split) && (isRemembered || (unattributed > 0 && isCoveredBy(unattributed, split)));

/** Whether nothing but this part can have been charged. */
export function isCertainlyCharged(
  split: PartAmount,
  pendingSplits: readonly PartAmount[],
  unattributed: number,
  isRemembered: boolean,
): boolean {
  if (!isPending(split)) return false;
  if (isRemembered) return true;
  if (unattributed <= 0) return false;
  const matches = ({ total }: PartAmount) =>
    toDecimal(total).minus(unattributed).abs().lessThanOrEqualTo(HALF_PESO);
  return matches(split) && pendingSplits.filter(matches).length === 1;
}
