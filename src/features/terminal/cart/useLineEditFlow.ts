/*
 * Keeps the cart line that is being edited, together with its product, the kind of dialog it needs
 * and the values that the dialog starts with. Opening a line sets this target, and saving a weight
 * or a typed price builds a new line from the target's product and puts it in place of the old one
 * in the cart store. A null target means that no dialog is open.
 */
import { useState } from 'react';
import { hapticTap } from '@/core/haptics/haptics';
import type { Product } from '@/domain/catalog/products/types';
import { type DishWishes, wishesOf } from '@/domain/orders/dishWishes';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { NewLine } from '@/domain/sales/cart/cartLines';
import { openPriceLine, weighedLine } from '@/domain/sales/cart/productLine';
import type { LineEditFlow } from '../product-dialog/LineEditDialogs';
import { selectionFromOptions } from '../product-dialog/lineOptions';
import { productAddKind } from '../productAddKind';

/**
 * Changes a line of the cart in the dialog that it was added with. Products that need no dialog have
 * their quantity and note on the line itself.
 */
export function useLineEditFlow(products: readonly Product[]) {
  const [target, setTarget] = useState<LineEditFlow['target']>(null);
  const productById = new Map(products.map((product) => [product.id, product]));
  const close = () => setTarget(null);

  // Gives null for a product that isn't in the list, as for one that is added without a dialog.
  // Both leave the line without an edit dialog.
  function targetOf(item: DraftItem): LineEditFlow['target'] {
    const product = productById.get(item.productId);
    const kind = product ? productAddKind(product) : 'quick';
    return product && kind !== 'quick' ? { item, product, kind, editing: seedOf(item) } : null;
  }

  // The new line takes over the localId's place in the cart. The old quantity is spread last, so
  // it wins over the one that the new line brings: two portions weighed anew stay two.
  function replace(line: NewLine) {
    if (!target) return;
    const { localId, quantity } = target.item;
    useActiveOrderStore.getState().replaceItem(localId, { ...line, quantity });
    hapticTap();
    close();
  }

  return {
    target,
    // Asks the same function that opening uses, so a line that is offered for editing does get a
    // dialog.
    canEdit: (item: DraftItem) => targetOf(item) !== null,
    open: (item: DraftItem) => setTarget(targetOf(item)),
    close,
    // The price comes from the product as it was when the dialog opened, not from the line's
    // earlier price. Without a target nothing is saved.
    saveWeight: (weight: number, wishes: Partial<DishWishes>) =>
      target && replace(weighedLine(target.product, weight, wishes)),
    saveOpen: (amount: number, wishes: Partial<DishWishes>) =>
      target && replace(openPriceLine(target.product, amount, wishes)),
  };
}

/**
 * Turns a line back into what the dialog works with. Its flat options are grouped again: two of
 * 'Palta' in 'Agregados' become one entry with qty 2 under that group.
 */
const seedOf = (item: DraftItem) => ({
  localId: item.localId,
  variantId: item.variantId,
  selection: selectionFromOptions(item.options),
  ...wishesOf(item),
  unitPrice: item.unitPrice,
  measureQuantity: item.measureQuantity,
  isOpenPrice: item.isOpenPrice,
  quantity: item.quantity,
  bundleSelections: item.bundleComponentSelections,
});
