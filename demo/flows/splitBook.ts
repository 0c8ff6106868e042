import { Decimal } from 'decimal.js';
import type { Order, OrderSplit } from '../records/sales';
import type { State } from '../state';
import { paidOff, paidPrices, totalsOf } from './pricing';

export const splitsOf = (state: State, { id }: Pick<Order, 'id'>): OrderSplit[] =>
  [...state.orderSplits.values()].filter((split) => split.posOrderId === id);

export const liveSplitsOf = (state: State, order: Pick<Order, 'id'>): OrderSplit[] =>
  splitsOf(state, order).filter(({ status }) => status !== 'CANCELLED');

export const hasUnpaidParts = (state: State, order: Pick<Order, 'id'>): boolean =>
  splitsOf(state, order).some(({ status }) => status === 'PENDING');

/** What a divided order has received that is for none of its closed parts, while others are open. */
export function paidBeyondParts(state: State, order: Order): Decimal {
  if (!hasUnpaidParts(state, order)) return new Decimal(0);
  const closed = splitsOf(state, order).filter(({ status }) => status === 'PAID');
  const beyond = paidOff(order).minus(Decimal.sum(0, ...closed.map(({ total }) => total)));
  return Decimal.max(0, beyond);
}

/** Each part's share of the order: whole pesos. Where it is paid to the last centavo, the last part has those. */
export function sharesOf(order: Order, parts: { itemIds: string[] }[]): Decimal[] {
  const { discountTotal, depositTotal, total } = totalsOf(order);
  const prices = paidPrices(order, discountTotal);
  const whole = Decimal.sum(0, ...prices);
  // A deposit is for whoever takes the bottle; what else was added is carried in proportion.
  const carried = whole.isZero() ? whole : new Decimal(total).minus(depositTotal).dividedBy(whole);
  const shareOf = (itemIds: string[]) =>
    Decimal.sum(
      0,
      ...order.items.map((item, index) =>
        itemIds.includes(item.id)
          ? carried.times(prices[index] ?? 0).plus(item.depositTotal)
          : new Decimal(0),
      ),
    );
  const upTo = (count: number) =>
    count === parts.length
      ? new Decimal(total).toDecimalPlaces(order.hasCentavos ? 2 : 0, Decimal.ROUND_DOWN)
      : shareOf(parts.slice(0, count).flatMap(({ itemIds }) => itemIds)).round();
  return parts.map((_part, index) => upTo(index + 1).minus(index ? upTo(index) : 0));
}
