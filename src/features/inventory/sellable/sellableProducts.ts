import { compareEs } from '@/core/text/collation';
import type { VariantAvailability } from '@/domain/catalog/availability/variantAvailability';

export type SellableRow = Omit<VariantAvailability, 'variantId'> & { productName: string };

/** What can't be sold, what soon can't, and what has no ceiling. The rest is left out. */
export type SellableLists = {
  agotados: SellableRow[];
  porAgotarse: SellableRow[];
  porPeso: SellableRow[];
  /** Some product has a recipe, though there may be enough of each. */
  hasRecipes: boolean;
};

const LOW_BELOW = 10;

type Product = { id: string; name: string };

export function groupSellable(
  availability: readonly VariantAvailability[],
  products: readonly Product[],
): SellableLists {
  const names = new Map(products.map(({ id, name }) => [id, name]));
  const rows = scarcestByProduct(availability).flatMap(({ variantId, ...row }) => {
    const productName = names.get(row.productId);
    return productName === undefined ? [] : [{ ...row, productName }];
  });
  const withCeiling = rows
    .filter(({ remaining }) => remaining !== null)
    .sort((a, b) => Number(a.remaining) - Number(b.remaining) || byName(a, b));
  return {
    agotados: withCeiling.filter(({ remaining }) => Number(remaining) <= 0),
    porAgotarse: withCeiling.filter(
      ({ remaining }) => Number(remaining) > 0 && Number(remaining) < LOW_BELOW,
    ),
    porPeso: rows.filter(({ remaining }) => remaining === null).sort(byName),
    hasRecipes: rows.length > 0,
  };
}

const byName = (a: SellableRow, b: SellableRow) => compareEs(a.productName, b.productName);

/** The first variant speaks for its product, unless a later one has less left. */
function scarcestByProduct(availability: readonly VariantAvailability[]) {
  const byProduct = new Map<string, VariantAvailability>();
  for (const row of availability) {
    const taken = byProduct.get(row.productId);
    if (!taken || hasLess(row, taken)) byProduct.set(row.productId, row);
  }
  return [...byProduct.values()];
}

const hasLess = (row: VariantAvailability, taken: VariantAvailability) =>
  row.remaining !== null && taken.remaining !== null && row.remaining < taken.remaining;
