/*
 * Registers two lists that hang on a product: the components of a combo and the groups a customer
 * chooses from. A component may name a group through groupId or stand alone with null. The two are
 * tied together by the checks on saving and by the clean-up when a group is removed.
 */
import { z } from 'zod';
import { addChildren } from '../engine/children';
import { found, Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { BundleItem, BundleItemGroup } from '../records/catalog';
import { count } from './catalogBodies';

/** Products made of other products, and the choices between them. */
export const combos: Flow = (api, service) => {
  addChildren<BundleItem>(api, service, {
    list: '/products/:parentId/bundle-items',
    one: '/bundle-items/:id',
    what: 'el componente',
    rows: (state) => state.bundleItems,
    parents: (state) => state.products,
    of: 'productId',
    body: z.strictObject({
      childProductId: z.string(),
      quantity: z.int().min(1).max(9999),
      optional: z.boolean(),
      groupId: z.string().nullable(),
      sortOrder: count.optional(),
    }),
    // The body has no key for a variant, so a new component names a product and leaves the variant
    // as null.
    defaults: (sortOrder) => ({ childVariantId: null, sortOrder }),
    // The child's name and type are read at each view, so a renamed product shows its new name. If
    // the product is gone, both are undefined and drop out of the JSON.
    view: ({ tenantId, ...item }) => {
      const child = service.state.products.get(item.childProductId);
      return { ...item, childProductName: child?.name, childProductType: child?.productType };
    },
    may: ['CATALOG_EDIT_PRODUCT'],
    // Both references have to exist before the row is saved. A null groupId skips the second
    // lookup.
    check: ({ childProductId, groupId }, state) => {
      found(state.products.get(childProductId), 'el producto');
      if (groupId) found(state.bundleItemGroups.get(groupId), 'el grupo del combo');
    },
  });

  addChildren<BundleItemGroup>(api, service, {
    list: '/products/:parentId/bundle-item-groups',
    one: '/bundle-item-groups/:id',
    what: 'el grupo del combo',
    rows: (state) => state.bundleItemGroups,
    parents: (state) => state.products,
    of: 'productId',
    body: z.strictObject({
      name: z.string().min(1),
      minSelect: count,
      maxSelect: z.int().min(1).max(99),
    }),
    defaults: (sortOrder) => ({ sortOrder }),
    may: ['CATALOG_EDIT_PRODUCT'],
    // The schema checks each number alone, so their relation is checked here. A range of 2 to 2 is
    // fine and forces exactly two choices; 3 to 2 is refused.
    check: ({ minSelect, maxSelect }) => {
      if (minSelect <= maxSelect) return;
      throw new Refusal(400, 'BUNDLE_ITEM_INVALID_SELECT_RANGE', 'El mínimo supera al máximo.');
    },
    // Components of a removed group go with it, while those with another group or none stay. A Map
    // allows deleting entries while it is being walked.
    removed: ({ id }, state) => {
      for (const item of state.bundleItems.values()) {
        if (item.groupId === id) state.bundleItems.delete(item.id);
      }
    },
  });
};
