/*
 * Goes through the items and throws a 409 at the first one that the branch can't sell at a till,
 * so returning at all means that nothing was refused.
 */
import { Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import { isSoldAt, variantsOf } from './variants';

type Item = { productId: string; variantId?: string };

/** Refuses what a till can't sell: hidden products, those that the branch doesn't have, and online ones. */
export function refuseUnsold({ state }: Service, branchId: string, items: readonly Item[]): void {
  // An item without a variant is judged by the first variant of its product.
  for (const { productId, variantId = variantsOf(state, productId)[0]?.id ?? '' } of items) {
    const product = state.products.get(productId);
    if (!product) continue;
    // Checked first, so an online product gets its own code even when it is inactive too.
    if (product.salesChannel === 'COMMERCE') {
      throw new Refusal(409, 'PRODUCT_ONLINE_ONLY', `${product.name} se vende solo online.`);
    }
    if (!isSoldAt(state, variantId, branchId) || !product.isActive || product.deletedAt) {
      throw new Refusal(
        409,
        'PRODUCT_NOT_AVAILABLE_AT_BRANCH',
        `${product.name} no se vende en esta sucursal.`,
      );
    }
  }
}
