import type { DraftItem } from '@/domain/orders/types';
import type { ProductStock } from './variantAvailability';

type AvailabilityIndex = ReadonlyMap<string, Pick<ProductStock, 'remaining' | 'sellsWithoutStock'>>;

/** What the branch can still sell, the cart included. Null without a ceiling. */
export function remainingFor(index: AvailabilityIndex, productId: string) {
  const stock = index.get(productId);
  return stock && !stock.sellsWithoutStock ? stock.remaining : null;
}

type Line = Pick<DraftItem, 'productId' | 'quantity' | 'bundleParts'>;

/** With what comes in a combo. */
function unitsIn({ productId, quantity, bundleParts = [] }: Line, ofProduct: string) {
  const brought = bundleParts.filter((part) => part.productId === ofProduct);
  const own = productId === ofProduct ? 1 : 0;
  return quantity * brought.reduce((sum, part) => sum + part.quantity, own);
}

/** All lines of a product draw on the same stock, whatever their variant; a weighed one counts as 1. */
export function canAddUnits(
  items: readonly Line[],
  index: AvailabilityIndex,
  productId: string,
  units = 1,
) {
  const remaining = remainingFor(index, productId);
  if (remaining === null) return true;
  const used = items.reduce((sum, line) => sum + unitsIn(line, productId), 0);
  return used + units <= remaining;
}
