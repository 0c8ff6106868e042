import type { Product } from '../products/types';
import type { ProductStock } from './variantAvailability';

/** Why a product can't be sold here now. An "eighty-six" is marked as sold out by hand. */
export type PosBlock = 'online-only' | 'eighty-six' | 'sold-out';

/** Below zero it is for the stock check at the tap to refuse, which says why. */
export function posBlock(
  { salesChannel, isAvailableAtBranch }: Pick<Product, 'salesChannel' | 'isAvailableAtBranch'>,
  stock?: Pick<ProductStock, 'remaining' | 'sellsWithoutStock'>,
): PosBlock | null {
  if (salesChannel === 'COMMERCE') return 'online-only';
  if (isAvailableAtBranch === false) return 'eighty-six';
  return stock?.remaining === 0 && !stock.sellsWithoutStock ? 'sold-out' : null;
}
