import type { Product as CatalogProduct } from '@/domain/catalog/products/types';
import type { RecipeSummary } from '@/domain/stock/recipes/types';

/** The worst of a product's recipes. Without a cost for every ingredient, the true margin is lower. */
export type ProductMarginStatus = { marginPercent: number; hasMissingCost: boolean };

/** By the product's id. What is missing here has no recipe, or is a combo: its own one is only for extras. */
export type ProductMargins = ReadonlyMap<string, ProductMarginStatus>;

export type RecipeFilter = 'all' | 'missing' | 'has';

type Product = Pick<CatalogProduct, 'id' | 'productType'>;

/** Its parts bring their own recipes. */
export const isCombo = ({ productType }: Pick<Product, 'productType'>) => productType === 'BUNDLE';

export const lacksRecipe = (product: Product, margins: ProductMargins) =>
  !isCombo(product) && !margins.has(product.id);

export function worstMarginByProduct(
  summaries: readonly RecipeSummary[],
  products: readonly Product[] = [],
): ProductMargins {
  const combos = new Set(products.filter(isCombo).map(({ id }) => id));
  const margins = new Map<string, ProductMarginStatus>();
  for (const { productId, marginPercent, hasMissingCost } of summaries) {
    const margin = Number(marginPercent);
    if (!Number.isFinite(margin) || combos.has(productId)) continue;
    const known = margins.get(productId);
    margins.set(productId, {
      marginPercent: Math.min(margin, known?.marginPercent ?? margin),
      hasMissingCost: hasMissingCost || (known?.hasMissingCost ?? false),
    });
  }
  return margins;
}

export const filterByRecipe = <Row extends Product>(
  products: readonly Row[],
  margins: ProductMargins,
  filter: RecipeFilter,
): readonly Row[] =>
  filter === 'all'
    ? products
    : products.filter((product) => lacksRecipe(product, margins) === (filter === 'missing'));

/** Products without a margin come last, in their order. */
export function sortByWorstMargin<Row extends Product>(
  products: readonly Row[],
  margins: ProductMargins,
): readonly Row[] {
  const marginOf = ({ id }: Row) => margins.get(id)?.marginPercent ?? 0;
  return [
    ...products.filter(({ id }) => margins.has(id)).sort((a, b) => marginOf(a) - marginOf(b)),
    ...products.filter(({ id }) => !margins.has(id)),
  ];
}
