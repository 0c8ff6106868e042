import type { DraftItem } from '@/domain/orders/types';
import type { VariantAvailability } from './variantAvailability';

type AvailabilityIndex = ReadonlyMap<string, Pick<VariantAvailability, 'remaining'>>;

/** What the branch can still sell, the cart included. Null without a ceiling. */
export const remainingFor = (index: AvailabilityIndex, productId: string) =>
  index.get(productId)?.remaining ?? null;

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
