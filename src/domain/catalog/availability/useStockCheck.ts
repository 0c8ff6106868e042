import { useAvailabilityIndex, useVariantAvailability } from './availabilityQueries';
import { type CartUnits, canAddUnits, type Sold } from './headroom';

/** What the branch has left, of a size where one is named, and whether it has so many more than some lines take. */
export function useStockCheck(enabled = true) {
  const byProduct = useAvailabilityIndex({ enabled });
  const { data: bySize = [] } = useVariantAvailability(enabled);
  return {
    stockOf: ({ productId = '', variantId }: Sold) =>
      bySize.find((row) => row.variantId === variantId) ?? byProduct.get(productId),
    canAddUnits: (items: readonly CartUnits[], sold: Sold, units?: number) =>
      canAddUnits(items, { byProduct, bySize }, sold, units),
  };
}
