import type { DiningMode } from './labels/diningModeLabels';

/** The first product may bring its own dining mode, unless a table has already settled it. */
export const preselectDiningMode = (
  product: { defaultDiningMode?: DiningMode | null },
  cart: { itemCount: number; hasTable: boolean },
): DiningMode | null =>
  cart.itemCount === 0 && !cart.hasTable ? (product.defaultDiningMode ?? null) : null;
