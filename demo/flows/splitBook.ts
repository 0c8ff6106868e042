import { Decimal } from 'decimal.js';
import type { Order, OrderSplit } from '../records/sales';
import type { State } from '../state';
import { paidPrices, totalsOf } from './pricing';

export const splitsOf = (state: State, { id }: Pick<Order, 'id'>): OrderSplit[] =>
  [...state.orderSplits.values()].filter((split) => split.posOrderId === id);

export const liveSplitsOf = (state: State, order: Pick<Order, 'id'>): OrderSplit[] =>
  splitsOf(state, order).filter(({ status }) => status !== 'CANCELLED');

export const hasUnpaidParts = (state: State, order: Pick<Order, 'id'>): boolean =>
  splitsOf(state, order).some(({ status }) => status === 'PENDING');

/** Each part's share of the order: whole pesos that add up to its total. */
export function sharesOf(order: Order, parts: { itemIds: string[] }[]): Decimal[] {
  const { discountTotal, total } = totalsOf(order);
  const prices = paidPrices(order, discountTotal);
  const priceOf = (itemIds: string[]) =>
    Decimal.sum(
      0,
      ...prices.filter((_price, index) => itemIds.includes(order.items[index]?.id ?? '')),
    );
  const whole = priceOf(order.items.map(({ id }) => id));
  const upTo = (count: number) => {
    if (count === parts.length || whole.isZero()) return new Decimal(total).floor();
    const itemIds = parts.slice(0, count).flatMap((part) => part.itemIds);
    return priceOf(itemIds).times(total).dividedBy(whole).round();
  };
  return parts.map((_part, index) => upTo(index + 1).minus(index ? upTo(index) : 0));
}
