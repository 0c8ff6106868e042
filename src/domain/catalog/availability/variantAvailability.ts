/** What the stock of its ingredients still allows of one variant. */
export type VariantAvailability = {
  variantId: string;
  productId: string;
  /** Units; null without a ceiling, as for a variant sold by weight. */
  remaining: number | null;
  /** The ingredient that runs out first. */
  limitingItemId: string;
  limitingItemName: string;
  limitingItemUnit: string;
};

/** What is left of a product, and whether the branch sells on when nothing is. */
export type ProductStock = VariantAvailability & { sellsWithoutStock?: boolean };

/** One row a product: that of the variant of which most can be sold. */
export function indexAvailabilityByProduct(rows: readonly VariantAvailability[]) {
  const byProduct = new Map<string, ProductStock>();
  for (const row of rows) {
    const taken = byProduct.get(row.productId);
    if (!taken || hasMore(row, taken)) byProduct.set(row.productId, row);
  }
  return byProduct;
}

const unitsOf = ({ remaining }: VariantAvailability) => remaining ?? Number.POSITIVE_INFINITY;

const hasMore = (row: VariantAvailability, taken: VariantAvailability) =>
  unitsOf(row) > unitsOf(taken);

/** For a branch that lets its stock go below zero. */
export const indexWithoutLimits = (rows: readonly VariantAvailability[]) =>
  indexAvailabilityByProduct(rows.map(withoutLimit));

/** One for each row: whoever gets another one is drawn anew, and the till shows hundreds. */
const unlimited = new WeakMap<VariantAvailability, ProductStock>();

function withoutLimit(row: VariantAvailability): ProductStock {
  const known = unlimited.get(row);
  if (known) return known;
  const stock = { ...row, sellsWithoutStock: true };
  unlimited.set(row, stock);
  return stock;
}
