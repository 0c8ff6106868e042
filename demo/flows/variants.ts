/*
 * Describes the forms a product is sold in and what a branch changes about them. The routes are
 * not written out: two calls to addChildren get the paths, collections, body rules and
 * permissions, once for variants under a product and once for branch prices under a variant. The
 * helpers above answer whether something is sold at a branch, and they share one rule: a branch
 * without a row of its own follows the business.
 */
import { z } from 'zod';
import { addChildren } from '../engine/children';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { BranchPrice, Variant } from '../records/catalog';
import { findIn, type State } from '../state';
import { amount, count, nullableText } from './catalogBodies';

const variantBody = z.strictObject({
  name: z.string().min(1),
  price: amount,
  cost: amount.nullable().optional(),
  sku: nullableText.optional(),
  barcode: nullableText.optional(),
  sellBy: z.enum(['UNIT', 'WEIGHT', 'OPEN']).optional(),
  measureUnit: z.enum(['kg', 'g', 'L']).nullable().optional(),
  trackInventory: z.boolean().optional(),
  isActive: z.boolean().optional(),
  sortOrder: count.optional(),
});

/**
 * Values for what the body may leave out. Name and price are missing because the body must bring
 * them.
 */
export const variantDefaults = (sortOrder: number) => ({
  cost: null,
  sku: null,
  barcode: null,
  sellBy: 'UNIT' as const,
  measureUnit: null,
  trackInventory: false,
  isActive: true,
  sortOrder,
});

export const variantsOf = (state: State, productId: string) =>
  state.variants.of(productId).sort((a, b) => a.sortOrder - b.sortOrder);

/** What the branch changes of the variant, if anything. */
export const branchPriceOf = (
  state: State,
  variantId: string,
  locationId: string | null | undefined,
): BranchPrice | undefined =>
  state.branchPrices.of(variantId).find((price) => price.locationId === locationId);

/** Neither the business nor the branch has switched it off. */
export const isSoldAt = (state: State, variantId: string, branchId: string | null | undefined) =>
  state.variants.get(variantId)?.isActive !== false &&
  branchPriceOf(state, variantId, branchId)?.isAvailable !== false;

/** A branch may offer less than the business does. */
export function isOfferedAt(state: State, productId: string, branchId: string): boolean {
  const forms = variantsOf(state, productId);
  // No row for the branch gives undefined, which is not false, so the variant counts as offered.
  // Unlike isSoldAt, this leaves the variant's own isActive aside.
  const isOffered = ({ id }: Variant) => branchPriceOf(state, id, branchId)?.isAvailable !== false;
  // One available form is enough: with two of three switched off the product is still offered,
  // with all three it is not. A product without any variants counts as offered too.
  return !forms.length || forms.some(isOffered);
}

/** Codes are read at the till, so that two variants can't share one. */
function checkCodes(next: Variant, state: State): void {
  // A missing code is never taken, so any number of variants may go without one. The variant
  // itself is skipped, or saving it unchanged would clash with its own code. Other businesses may
  // use the same codes.
  const isTaken = (field: 'sku' | 'barcode') =>
    Boolean(next[field]) &&
    findIn(
      state.variants,
      (other) =>
        other.id !== next.id && other.tenantId === next.tenantId && other[field] === next[field],
    );
  if (isTaken('sku')) throw new Refusal(409, 'VARIANT_SKU_DUPLICATE', 'El SKU ya existe.');
  if (isTaken('barcode')) {
    throw new Refusal(409, 'VARIANT_BARCODE_DUPLICATE', 'El código de barras ya existe.');
  }
}

/** The forms that a product is sold in, and their prices by branch. */
export const variants: Flow = (api, service) => {
  addChildren<Variant>(api, service, {
    list: '/products/:parentId/variants',
    one: '/products/:parentId/variants/:id',
    what: 'la presentación',
    // The collection is picked from the state passed in, not fixed when the routes are set up.
    rows: (state) => state.variants,
    parents: (state) => state.products,
    of: 'productId',
    body: variantBody,
    defaults: variantDefaults,
    isPaged: true,
    may: ['CATALOG_EDIT_PRODUCT', 'CATALOG_CREATE_PRODUCT'],
    check: checkCodes,
  });

  // A null price lets a branch switch a variant off or on without setting a price of its own.
  // branchPriceOf takes the first row for a branch, so a second one for the same branch would have
  // no effect.
  addChildren<BranchPrice>(api, service, {
    list: '/products/:productId/variants/:parentId/branch-prices',
    one: '/product-branch-prices/:id',
    what: 'el precio de la sucursal',
    rows: (state) => state.branchPrices,
    parents: (state) => state.variants,
    of: 'variantId',
    oncePer: 'locationId',
    body: z.strictObject({
      locationId: z.string(),
      price: amount.nullable(),
      isAvailable: z.boolean(),
    }),
    may: ['CATALOG_PRICING_MANAGE'],
    // A function, so the setting is read when asked for and not once at the start.
    isHidden: () => service.settings.hidesBranchPrices,
  });
};
