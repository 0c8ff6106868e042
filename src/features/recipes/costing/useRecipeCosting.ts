import { useState } from 'react';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { useIngredients } from '@/domain/stock/recipes/editor/useIngredients';
import { useCostBreakdown, useRecipeLines } from '@/domain/stock/recipes/recipeQueries';

/** The recipe of one of a product's variants, with its costs. */
export function useRecipeCosting(productId: string) {
  const variants = useVariants(productId);
  const [chosenId, setChosenId] = useState<string | null>(null);
  const listed = variants.data ?? [];
  // A colleague may have deleted the chosen one.
  const variant = listed.find(({ id }) => id === chosenId) ?? listed[0];
  const variantId = variant?.id ?? '';
  const recipe = useRecipeLines(variantId);
  const costing = useCostBreakdown(variantId);
  const lines = recipe.data ?? [];
  const { offered: items, ingredientOf, latestOf } = useIngredients(variantId, lines);
  return {
    variants,
    variant,
    variantId,
    chooseVariant: setChosenId,
    lines,
    cost: costing.data,
    isLoading: variants.isLoading || recipe.isLoading || costing.isLoading,
    hasFailed: recipe.isLoadingError || costing.isLoadingError,
    readAgain() {
      void recipe.refetch();
      void costing.refetch();
    },
    items,
    /** Offered before the ingredients are read, people would create what exists. */
    mayAdd: recipe.data !== undefined && !items.isPending,
    ingredientOf,
    latestOf,
    lineOf: (itemId: string) => lines.find(({ inventoryItemId }) => inventoryItemId === itemId),
  };
}
