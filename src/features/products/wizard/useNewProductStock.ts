/*
 * Keeps the answer to how a new product's stock is handled, and acts on it once the product
 * exists. The choice and the quantity are stored as given, and what holds for the current type and
 * sell mode is derived from them on each render. `start` comes after the creation: it does nothing
 * unless units are counted, and otherwise tells the outcome in a toast.
 */
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useCanAll } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import type { Product } from '@/domain/catalog/products/types';
import type { StockChoice } from '../initial-stock/InitialStockField';
import { useInitialProductStock } from '../initial-stock/useInitialProductStock';
import { useMayStartStock } from '../initial-stock/useMayStartStock';
import type { ProductFields } from './productFields';

/** The success of a second attempt takes the place of the failure before. */
const NOTICE = 'new-product-stock';

/** Whether a new simple product is to be counted, and from how many. */
export function useNewProductStock({ productType, sellMode }: ProductFields) {
  const [choice, setChoice] = useState<StockChoice | null>(null);
  const [quantity, setQuantity] = useState('');
  const mayCount = useMayStartStock();
  const canRecipe = useCanAll([PERMISSIONS.CATALOG_EDIT_PRODUCT, PERMISSIONS.INVENTORY_VIEW]);
  const { mutateAsync: startCounting } = useInitialProductStock();
  const isSimple = productType === 'SIMPLE';
  const isSoldByUnit = (sellMode ?? 'UNIT') === 'UNIT';
  // The choice outlives a change of type. With 'units' chosen and the type then set to 'SERVICE',
  // `units` is null and `start` returns at once.
  const countsUnits = isSimple && isSoldByUnit && choice === 'units';

  async function start(product: Product) {
    if (!countsUnits) return;
    try {
      // Thrown inside the `try`, so that a missing permission gives the same warning as a failed
      // write.
      if (!mayCount) throw new Error('Inventario no disponible');
      const item = await startCounting({ productId: product.id, quantity });
      addToast({
        title: 'Producto creado',
        description: `${formatQuantity(item.quantityOnHand)} unidades en el inventario compartido.`,
        color: 'success',
        dedupeKey: NOTICE,
      });
    } catch (error) {
      addToast({
        title: 'Producto creado; faltan sus existencias',
        color: 'warning',
        dedupeKey: NOTICE,
      });
      // The caller has to hear of it too: its completion must reject to count as unfinished.
      throw error;
    }
  }

  return {
    choice,
    setChoice,
    quantity,
    setQuantity,
    canUnits: mayCount && isSoldByUnit,
    canRecipe,
    /** As typed; null for a product that isn't counted in units. */
    units: countsUnits ? quantity : null,
    needsRecipe: isSimple && choice === 'recipe' && canRecipe,
    start,
  };
}
