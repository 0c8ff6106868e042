import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useUpdateVariant } from '@/domain/catalog/products/variantQueries';
import { useDeprovisionResaleStock } from '@/domain/stock/inventory/inventoryWrites';
import { tellIfSoldOut } from '@/domain/stock/recipes/tellIfSoldOut';
import { type StockMode, storedMode, type VariantStock } from './stockMode';
import { useResaleForm } from './useResaleForm';

export type VariantStockState = ReturnType<typeof useVariantStock>;

/** How the stock of one variant is counted, and what its user is about to make of it. */
export function useVariantStock(stock: VariantStock) {
  const { variant, backing } = stock;
  /** Only the panel that shows: nothing is saved by choosing one. */
  const [chosen, setChosen] = useState<StockMode | null>(null);
  const { failure, refuse, send } = useSheetWrites();
  const updating = useUpdateVariant(variant.productId);
  const unlinking = useDeprovisionResaleStock();
  const mayManage = useCan(PERMISSIONS.INVENTORY_ITEM_MANAGE);
  const mayEditProduct = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);

  /** Whatever makes sales count what they took no notice of before may leave nothing to sell. */
  async function startCounting(write: () => Promise<unknown>) {
    const isSaved = await send(write);
    const wasCounted = backing !== null && variant.trackInventory;
    if (isSaved && !wasCounted) void tellIfSoldOut(variant.id);
    return isSaved;
  }
  const resale = useResaleForm(variant.id, backing, startCounting);
  const isBusy = updating.isPending || unlinking.isPending || resale.isPending;
  const setTracked = (trackInventory: boolean) =>
    updating.mutateAsync({ id: variant.id, input: { trackInventory } });

  return {
    ...stock,
    mode: chosen ?? storedMode(stock),
    choose(mode: StockMode) {
      setChosen(mode);
      refuse(null);
    },
    failure,
    resale,
    mayManage,
    mayEditProduct,
    isBusy,
    isUpdating: updating.isPending,
    isUnlinking: unlinking.isPending,
    startTracking: () => void startCounting(() => setTracked(true)),
    async stopControlling() {
      if (await send(() => setTracked(false))) setChosen('none');
    },
    unlink: () => void send(() => unlinking.mutateAsync(variant.id)),
  };
}
