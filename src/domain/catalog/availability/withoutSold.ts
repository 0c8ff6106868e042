import type { VariantAvailability } from './variantAvailability';

/** Without a variant, the product has only one. */
export type SoldUnits = { productId: string; variantId?: string | null; quantity: number };

/** What a sale leaves of each variant. The others keep their rows, so that no screen draws them anew. */
export const withoutSold = (rows: readonly VariantAvailability[], sold: readonly SoldUnits[]) =>
  rows.map((row) => {
    const units = sold
      .filter(({ productId }) => productId === row.productId)
      .filter(({ variantId }) => !variantId || variantId === row.variantId)
      .reduce((sum, { quantity }) => sum + quantity, 0);
    return row.remaining === null || units === 0
      ? row
      : { ...row, remaining: row.remaining - units };
  });
