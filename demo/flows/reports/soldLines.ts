import { Decimal } from 'decimal.js';
import type { Order, OrderItem } from '../../records/sales';
import type { State } from '../../state';
import { adjustedBase, adjustmentAmount, lineRevenues } from '../pricing';
import { type Sale, sumOf } from './sales';

export type SoldLine = { item: OrderItem; revenue: Decimal };

/** What customers pay for besides goods. */
const EXTRAS: Readonly<Record<string, (order: Order) => Decimal>> = {
  'Depósito envases': ({ items }) => sumOf(items, ({ depositTotal }) => depositTotal),
  Envíos: ({ deliveryFee }) => new Decimal(deliveryFee),
  Recargos: (order) =>
    sumOf(
      order.adjustments.filter(({ type }) => type === 'SURCHARGE'),
      (surcharge) => adjustmentAmount(surcharge, adjustedBase(order, surcharge), order),
    ),
};

/** With the lines of the same sales, these add up to what the sales brought in. */
export const extrasIn = (sales: readonly Sale[]) =>
  Object.entries(EXTRAS).map(([name, amountOf]) => ({
    name,
    total: sumOf(sales, ({ order }) => amountOf(order)),
  }));

/** Parts of an amount in whole pesos, as large as their weights, that add up to it. */
export function shareOut(amount: Decimal, weights: readonly Decimal[]): Decimal[] {
  const whole = sumOf(weights, (weight) => weight);
  if (whole.isZero()) return weights.map(() => whole);
  let weighed = new Decimal(0);
  let given = new Decimal(0);
  return weights.map((weight) => {
    weighed = weighed.plus(weight);
    const upToHere = weighed.equals(whole) ? amount : amount.times(weighed).div(whole).round();
    const part = upToHere.minus(given);
    given = upToHere;
    return part;
  });
}

/** What came in may differ by less than a peso from what the lines come to. */
function soldIn({ order, total }: Sale): SoldLine[] {
  const goods = total.minus(sumOf(Object.values(EXTRAS), (amountOf) => amountOf(order)));
  const revenues = shareOut(goods, lineRevenues(order));
  return order.items.map((item, index) => ({ item, revenue: revenues[index] ?? new Decimal(0) }));
}

export const linesOf = (sales: readonly Sale[]): SoldLine[] => sales.flatMap(soldIn);

export const revenueOf = (lines: readonly SoldLine[]) => sumOf(lines, ({ revenue }) => revenue);

export const unitsOf = ({ quantity, measureQuantity }: OrderItem) =>
  new Decimal(measureQuantity ?? 1).times(quantity);

export const categoryIdOf = (state: State, { productId }: OrderItem) =>
  state.products.get(productId)?.categoryId ?? '';

export const categoryNamed = (state: State, id: string) =>
  state.categories.get(id)?.name ?? 'Sin categoría';

/** The name that it has now, for all lines of one product. */
export function productNamed(state: State, [line]: readonly SoldLine[]): string {
  const { productId = '', productNameSnapshot = '' } = line?.item ?? {};
  return state.products.get(productId)?.name ?? productNameSnapshot;
}
