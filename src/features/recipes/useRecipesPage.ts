/*
 * Holds the state of the recipes page and works out the rows to show. The products pass through
 * the search and the category first, then the recipe filter, and last the sort by margin. Products
 * and recipe summaries are read apart, so the list can appear while the margins are still unknown;
 * margins is null until then, and whatever depends on it has to allow for that.
 */
import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useRecipeSummaries } from '@/domain/stock/recipes/recipeQueries';
import {
  filterByRecipe,
  type ProductMargins,
  type RecipeFilter,
  sortByWorstMargin,
  worstMarginByProduct,
} from './productMargins';

const NO_MARGINS: ProductMargins = new Map();

export function useRecipesPage() {
  const products = useAllProducts();
  const summaries = useRecipeSummaries();
  const { data: categories = [] } = useCategories();
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<RecipeFilter>('all');
  const [categoryId, setCategoryId] = useState<string | null>(null);
  const [isWorstFirst, setWorstFirst] = useState(false);

  // Trimmed and debounced, so the list follows the settled text while search keeps what is being
  // typed.
  const text = useDebouncedQuery(search.trim());
  const category = categories.find(({ id }) => id === categoryId);
  /** Null while nobody knows which products have a recipe. */
  const margins = summaries.data
    ? worstMarginByProduct(summaries.data, products.data?.items)
    : null;
  // The products before the recipe filter. The counts are taken from these, so they don't change
  // when another of those chips is chosen.
  const found = (products.data?.items ?? []).filter(
    (product) =>
      (categoryId === null || product.categoryId === categoryId) &&
      product.name.toLowerCase().includes(text.toLowerCase()),
  );
  const listed = filterByRecipe(found, margins ?? NO_MARGINS, filter);
  // The switch keeps its value under 'missing' and applies again on leaving it, but those rows
  // have no margin to sort by.
  const sortsByMargin = isWorstFirst && filter !== 'missing';
  // Without this, unread recipes would make every product except the combos look as if it had
  // none.
  const needsMargins = filter !== 'all' && !margins;

  // Refreshes both reads, but returns only the promise of the products, so a caller that waits
  // doesn't wait for the recipes.
  function refetch(options?: { cancelRefetch?: boolean }) {
    void summaries.refetch(options);
    return products.refetch(options);
  }

  return {
    /** A filter by recipe has nothing to show until the recipes are read. */
    query: needsMargins && products.data ? summaries : { ...products, refetch },
    rows: needsMargins
      ? []
      : sortsByMargin
        ? sortByWorstMargin(listed, margins ?? NO_MARGINS)
        : listed,
    margins,
    counts: margins && countRecipes(found, margins),
    isLoaded: products.data !== undefined,
    isTruncated: products.data?.truncated ?? false,
    recipesFailed: summaries.isLoadingError,
    retryRecipes: () => void summaries.refetch(),
    categories,
    search,
    setSearch,
    filter,
    setFilter,
    categoryId,
    setCategoryId,
    isWorstFirst,
    // Reads the value of the current render, so two calls within one render set the same value and
    // don't cancel out.
    toggleWorstFirst: () => setWorstFirst(!isWorstFirst),
    isFiltered: text !== '' || categoryId !== null || filter !== 'all',
    /** What the list is narrowed down to, in words. */
    summary: [
      category?.name,
      filter !== 'all' && FILTER_NAMES[filter],
      sortsByMargin && 'Peor margen',
      text && `“${text}”`,
    ]
      .filter(Boolean)
      .join(' · '),
    // Leaves the sort by margin as it is, since that hides no product and isFiltered doesn't count
    // it either.
    clearFilters() {
      setSearch('');
      setCategoryId(null);
      setFilter('all');
    },
  };
}

export type RecipesPageState = ReturnType<typeof useRecipesPage>;

export const FILTER_NAMES = { all: 'Todos', missing: 'Sin receta', has: 'Con receta' } as const;

/**
 * Combos never lack a recipe, so they count under 'has'. Of 10 products with 1 combo and 3 without
 * a recipe, 'has' is 7.
 */
function countRecipes(products: readonly Product[], margins: ProductMargins) {
  const all = products.length;
  const missing = filterByRecipe(products, margins, 'missing').length;
  return { all, missing, has: all - missing };
}
