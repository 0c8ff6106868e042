/*
 * Holds the variant and the options picked in the preview, and works out the price anew on each
 * render instead of storing it. The selection maps a group id to the ids of its chosen options.
 */
import { useState } from 'react';
import {
  getChosenPriceDeltas,
  hasMissingRequiredGroup,
  toggleOptionSelection,
} from '@/domain/catalog/modifier-selection/previewSelection';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import { useProductModifiers } from '@/domain/catalog/modifier-selection/useProductModifiers';
import type { Product } from '@/domain/catalog/products/types';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { variantsOnSale } from '@/domain/catalog/products/variantsOnSale';
import { computeLinePrice } from '@/domain/orders/linePrice';

export function usePosPreviewState({ id, defaultPrice }: Product) {
  const variants = variantsOnSale(useVariants(id).data);
  const { groups, isLoading } = useProductModifiers(id, true);
  const [variantId, setVariantId] = useState<string | null>(null);
  const [selection, setSelection] = useState<Readonly<Record<string, readonly string[]>>>({});
  // Set while rendering, so React renders again before anything is drawn without a chosen variant.
  // The null check ends the repetition after one round.
  if (variantId === null && variants[0]) setVariantId(variants[0].id);
  const variant = variants.find((one) => one.id === variantId);
  // Without a matching variant the product's own price counts.
  const basePrice = variant?.price ?? defaultPrice;
  return {
    variants,
    variantId,
    setVariantId,
    groups,
    isLoading,
    selection,
    // Starts from the latest selection, so two quick presses don't overwrite each other.
    toggleOption: (group: EffectiveModifierGroup, optionId: string) =>
      setSelection((chosen) => ({
        ...chosen,
        [group.groupId]: toggleOptionSelection(chosen[group.groupId] ?? [], group, optionId),
      })),
    basePrice,
    total: computeLinePrice(basePrice, getChosenPriceDeltas(groups, selection), 1),
    isMissingRequired: hasMissingRequiredGroup(groups, selection),
  };
}
