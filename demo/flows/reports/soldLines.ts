import { Decimal } from 'decimal.js';
import type { OrderItem } from '../../records/sales';
import type { State } from '../../state';
import { costOf } from '../recipes';
import { type Sale, sumOf } from './sales';

export type SoldLine = {
  item: OrderItem;
  /** Its part of what the order brought in, so that all lines together are the sales. */
  revenue: Decimal;
};

const shareOut = ({ order, total }: Sale): SoldLine[] => {
  const listed = sumOf(order.items, ({ lineTotal }) => lineTotal);
  let left = total;
  return order.items.map((item, index) => {
    const isLast = index === order.items.length - 1;
    const share = listed.isZero() ? new Decimal(0) : total.times(item.lineTotal).div(listed);
    const revenue = isLast ? left : share.toDecimalPlaces(0);
    left = left.minus(revenue);
    return { item, revenue };
  });
};

export const linesOf = (sales: readonly Sale[]): SoldLine[] => sales.flatMap(shareOut);

export const unitsOf = ({ quantity, measureQuantity }: OrderItem) =>
  new Decimal(measureQuantity ?? 1).times(quantity);

export const categoryIdOf = (state: State, { productId }: OrderItem) =>
  state.products.get(productId)?.categoryId ?? '';

export const categoryNamed = (state: State, id: string) =>
  state.categories.get(id)?.name ?? 'Sin categoría';

/** What one unit costs: as the owner says, or by its recipe. Null when something is unknown. */
function unitCostOf(state: State, variantId: string): Decimal | null {
  const variant = state.variants.get(variantId);
  if (!variant) return null;
  if (variant.cost) return new Decimal(variant.cost);
  const { totalCost, breakdown } = costOf(state, variant);
  const isKnown = breakdown.length > 0 && breakdown.every(({ hasCost }) => hasCost);
  return isKnown ? new Decimal(totalCost) : null;
}

/** Reads each recipe once, however often it was sold. */
export function costReader(state: State) {
  const known = new Map<string, Decimal | null>();
  return ({ item }: SoldLine): Decimal | null => {
    const id = item.variantId ?? '';
    if (!known.has(id)) known.set(id, unitCostOf(state, id));
    return known.get(id)?.times(unitsOf(item)) ?? null;
  };
}
