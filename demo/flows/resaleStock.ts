/*
 * Serves the routes that look up, set up and remove the stock item behind a variant. The item
 * points to its variant through backedVariantId, and a recipe line ties the two from the other
 * side. Each route checks a permission, finds the variant within the caller's tenant and then
 * looks for an item that isn't deleted.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found } from '../engine/refusal';
import type { Caller, Flow } from '../engine/service';
import type { Variant } from '../records/catalog';
import type { InventoryItem } from '../records/stock';
import { findIn, put, type State } from '../state';
import { decimalText, itemView, nameOf } from './inventoryItems';
import { moveStock, recipeOf } from './stockBook';

/**
 * Apart from variantId and initialQuantity, whatever is accepted here is copied onto the item as
 * it is, so a new key must be a field of InventoryItem.
 */
const resaleStock = z.strictObject({
  variantId: z.string(),
  unit: z.string().min(1).max(30),
  initialQuantity: decimalText.optional(),
  unitCost: decimalText.optional(),
  reorderPoint: decimalText.optional(),
  requiresOpeningCount: z.boolean().optional(),
});

/**
 * Deleted items are passed over, so a variant whose stock was removed can be set up again with a
 * new item.
 */
const backingOf = (state: State, variantId: string): InventoryItem | undefined =>
  findIn(state.inventoryItems, (item) => item.backedVariantId === variantId && !item.deletedAt);

/**
 * A variant of another tenant is refused just like an id that doesn't exist.
 */
function variantNamed(state: State, { tenant }: Caller, id: string): Variant {
  const variant = state.variants.get(id);
  return found(variant?.tenantId === tenant.id ? variant : null, 'la presentación');
}

/**
 * Puts the item and its recipe line together: one of the variant takes one of the item, without
 * waste. The quantity starts at 0, because the opening stock is booked afterwards as a movement.
 */
function addBacking(state: State, variant: Variant): InventoryItem {
  const { id: variantId, tenantId, productId, name, sku } = variant;
  // Looked up before anything is put, so that a missing product leaves no item behind.
  const product = found(state.products.get(productId), 'el producto');
  const item = put(state.inventoryItems, {
    id: newId(),
    tenantId,
    name: product.productType === 'VARIANTED' ? `${product.name} ${name}` : product.name,
    unit: 'unidad',
    sku,
    quantityOnHand: '0',
    reorderPoint: null,
    unitCost: null,
    isActive: true,
    requiresOpeningCount: false,
    backedVariantId: variantId,
    deletedAt: null,
  });
  put(state.recipeLines, {
    id: newId(),
    tenantId,
    variantId,
    inventoryItemId: item.id,
    quantityRequired: '1',
    wasteFactor: '0',
  });
  return item;
}

/** The stock of variants that are resold as they are. */
export const resale: Flow = (api, service) => {
  api.get('/inventory-items/backing/:variantId', (c) => {
    need(c.get('caller'), 'INVENTORY_VIEW');
    const variant = variantNamed(service.state, c.get('caller'), c.req.param('variantId'));
    const item = backingOf(service.state, variant.id);
    return c.json(item ? itemView(item) : null);
  });

  api.post('/inventory-items/provision-resale', async (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_ITEM_MANAGE');
    const { variantId, initialQuantity, ...settings } = await readBody(c, resaleStock);
    const variant = variantNamed(service.state, caller, variantId);
    const known = backingOf(service.state, variant.id);
    // The call can be repeated: an item that exists takes the settings that were sent and keeps
    // its others.
    const item = Object.assign(known ?? addBacking(service.state, variant), settings);
    variant.trackInventory = true;
    // Only a new item gets an opening movement, or a repeated call would add the stock twice.
    // Without a quantity Number gives NaN, which isn't above 0, so nothing is booked.
    if (!known && Number(initialQuantity) > 0) {
      const cause = { type: 'INITIAL_COUNT', createdByName: nameOf(caller) } as const;
      moveStock(service, item, initialQuantity ?? 0, cause);
    }
    return c.json(itemView(item), known ? 200 : 201);
  });

  api.delete('/inventory-items/backing/:variantId', (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_ITEM_MANAGE');
    const variant = variantNamed(service.state, caller, c.req.param('variantId'));
    const item = found(backingOf(service.state, variant.id), 'el stock de la presentación');
    // The row stays, marked as deleted. As backingOf no longer finds it, a second call is refused.
    item.deletedAt = service.clock.iso();
    item.isActive = false;
    // Only the line to this item goes; other ingredients of the variant stay in its recipe.
    const line = recipeOf(service.state, variant.id).find((one) => one.inventoryItemId === item.id);
    if (line) service.state.recipeLines.delete(line.id);
    return c.body(null, 204);
  });
};
