import { Decimal } from 'decimal.js';
import type { Order, OrderSplit } from '../records/sales';
import type { State } from '../state';
import { totalsOf } from './pricing';

export const splitsOf = (state: State, { id }: Pick<Order, 'id'>): OrderSplit[] =>
  [...state.orderSplits.values()].filter((split) => split.posOrderId === id);

export const liveSplitsOf = (state: State, order: Pick<Order, 'id'>): OrderSplit[] =>
  splitsOf(state, order).filter(({ status }) => status !== 'CANCELLED');

export const hasUnpaidParts = (state: State, order: Pick<Order, 'id'>): boolean =>
  splitsOf(state, order).some(({ status }) => status === 'PENDING');

/** Each part's share of the order: whole pesos that add up to its total. */
export function sharesOf(order: Order, parts: { itemIds: string[] }[]): Decimal[] {
  const { subtotal, total } = totalsOf(order);
  const upTo = (count: number) => {
    const itemIds = parts.slice(0, count).flatMap((part) => part.itemIds);
    const lines = order.items.filter(({ id }) => itemIds.includes(id));
    const sum = lines.reduce((amount, { lineTotal }) => amount.plus(lineTotal), new Decimal(0));
    if (count === parts.length || new Decimal(subtotal).isZero()) return new Decimal(total).floor();
    return sum.times(total).dividedBy(subtotal).round();
  };
  return parts.map((_part, index) => upTo(index + 1).minus(index ? upTo(index) : 0));
}
