import type { DraftItem } from '@/domain/orders/types';
import type { ProductStock } from './variantAvailability';

type AvailabilityIndex = ReadonlyMap<string, Pick<ProductStock, 'remaining' | 'sellsWithoutStock'>>;

/** What the branch can still sell, the cart included. Null without a ceiling. */
export function remainingFor(index: AvailabilityIndex, productId: string) {
  const stock = index.get(productId);
  return stock && !stock.sellsWithoutStock ? stock.remaining : null;
}

/** All lines of a product draw on the same stock, whatever their variant; a weighed one counts as 1. */
export function canAddUnits(
  items: readonly Pick<DraftItem, 'productId' | 'quantity'>[],
  index: AvailabilityIndex,
  productId: string,
  units = 1,
) {
  const remaining = remainingFor(index, productId);
  if (remaining === null) return true;
  const used = items
    .filter((line) => line.productId === productId)
    .reduce((sum, { quantity }) => sum + quantity, 0);
  return used + units <= remaining;
}
