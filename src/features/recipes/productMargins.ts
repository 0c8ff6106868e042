import type { RecipeSummary } from '@/domain/stock/recipes/types';

/** The worst of a product's recipes. Without a cost for every ingredient, the true margin is lower. */
export type ProductMarginStatus = { marginPercent: number; hasMissingCost: boolean };

/** By the product's id. A product that is missing here has no recipe. */
export type ProductMargins = ReadonlyMap<string, ProductMarginStatus>;

export type RecipeFilter = 'all' | 'missing' | 'has';

type Product = { id: string };

export function worstMarginByProduct(summaries: readonly RecipeSummary[]): ProductMargins {
  const margins = new Map<string, ProductMarginStatus>();
  for (const { productId, marginPercent, hasMissingCost } of summaries) {
    const margin = Number(marginPercent);
    if (!Number.isFinite(margin)) continue;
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
  filter === 'all' ? products : products.filter(({ id }) => margins.has(id) === (filter === 'has'));

/** Products without a recipe come last, in their order. */
export function sortByWorstMargin<Row extends Product>(
  products: readonly Row[],
  margins: ProductMargins,
): readonly Row[] {
  const marginOf = ({ id }: Row) => margins.get(id)?.marginPercent ?? 0;
  const withRecipe = filterByRecipe(products, margins, 'has');
  return [
    ...[...withRecipe].sort((a, b) => marginOf(a) - marginOf(b)),
    ...filterByRecipe(products, margins, 'missing'),
  ];
}
