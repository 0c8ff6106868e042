/*
 * Keeps the stock items of a business: the collection at the end lists, creates and changes them,
 * and the routes before it give the summary, history and usage and move the stock. Once an item
 * exists, these routes change its quantity only through `moveStock`. An edit can't set it, because
 * `changes` doesn't know the field. Quantities and costs travel as text and are computed with
 * Decimal. `isLow` and `stockOf` also serve the demand forecast and the home summary, so a change
 * to them shows there too.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { pageOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Caller, Flow, Request } from '../engine/service';
import type { InventoryItem, StockMovement } from '../records/stock';
import { rowsOf, type State } from '../state';
import { isOptionOf, moveStock } from './stockBook';

/**
 * Takes no sign, exponent or bare point: "12" and "0.5" pass, while "-1", ".5" and "1e3" don't.
 */
export const decimalText = z.string().regex(/^\d+(\.\d+)?$/);

/**
 * Has neither `sku` nor `quantityOnHand`. Being strict, it refuses an edit that sends them; only
 * `newItem` accepts both.
 */
const changes = z.strictObject({
  name: z.string().min(1).max(160),
  unit: z.string().min(1).max(30),
  reorderPoint: decimalText.nullable().optional(),
  unitCost: decimalText.nullable().optional(),
  requiresOpeningCount: z.boolean().optional(),
  isActive: z.boolean().optional(),
});
const newItem = changes.extend({
  sku: z.string().max(80).optional(),
  quantityOnHand: decimalText.optional(),
});
/**
 * The delta may be negative here, and only the types that a person may record by hand are
 * accepted. A delivery goes through `receipt`, whose quantity must be positive.
 */
const adjustment = z.strictObject({
  delta: z.string().regex(/^-?\d+(\.\d+)?$/),
  type: z.enum(['MANUAL_ADJUSTMENT', 'WASTE_WRITE_OFF', 'INITIAL_COUNT']),
  notes: z.string().optional(),
});
const receipt = z.strictObject({ quantity: z.number().positive(), notes: z.string().optional() });

export const itemView = ({ tenantId, deletedAt, backedVariantId, ...item }: InventoryItem) => item;

const movementView = ({ tenantId, posOrderId, ...movement }: StockMovement) => movement;

/**
 * Without a reorder point an item is never low. Reaching the point is enough: at 10 with a point
 * of 10 it is low, at 10.5 it isn't. Decimal is needed because as text "9" would come after "10".
 */
export const isLow = ({
  reorderPoint,
  quantityOnHand,
}: Pick<InventoryItem, 'reorderPoint' | 'quantityOnHand'>) =>
  reorderPoint !== null && new Decimal(quantityOnHand).lessThanOrEqualTo(reorderPoint);

/**
 * Deleted items stay in the table with `deletedAt` set, so whoever counts the stock should come
 * through here.
 */
export const stockOf = (state: State, tenantId: string): InventoryItem[] =>
  rowsOf(state.inventoryItems, tenantId).filter(({ deletedAt }) => !deletedAt);

/**
 * The trim removes the space that an empty first or last name leaves behind.
 */
export const nameOf = ({ account }: Caller) => `${account.firstName} ${account.lastName}`.trim();

/** What the business counts as one stock for all its branches. */
export const inventoryItems: Flow = (api, service) => {
  // Another tenant's item is answered like an unknown one. Deleted items are still found, which
  // the history and usage routes rely on.
  const itemNamed = (c: Request): InventoryItem => {
    const item = service.state.inventoryItems.get(c.req.param('id') ?? '');
    return found(item?.tenantId === c.get('caller').tenant.id ? item : null, 'el ítem');
  };

  /** What somebody has deleted keeps its history, and moves no more. */
  const movableItem = (c: Request): InventoryItem => {
    // Built on `itemNamed`, so the tenant is checked here as well.
    const item = itemNamed(c);
    return found(item.deletedAt === null ? item : null, 'el ítem');
  };

  api.get('/inventory-items/summary', (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_VIEW');
    const items = stockOf(service.state, caller.tenant.id);
    // Stock below zero counts as none, so that it doesn't reduce the value of the rest, and a
    // missing cost counts as 0. An item with -3 at 500 adds nothing; 2.5 at 1200 adds 3000.
    const value = items.reduce(
      (sum, { quantityOnHand, unitCost }) =>
        sum.plus(Decimal.max(quantityOnHand, 0).times(unitCost ?? 0)),
      new Decimal(0),
    );
    return c.json({
      totalItems: items.length,
      belowReorderCount: items.filter(isLow).length,
      inventoryValue: value.toFixed(2),
    });
  });

  api.get('/inventory-items/:id/transactions', (c) => {
    need(c.get('caller'), 'INVENTORY_VIEW');
    const item = itemNamed(c);
    const { type, from, to } = c.req.query();
    // Empty or absent parameters don't filter. `from` and `to` are inclusive and compared as text,
    // so they need the same form as `createdAt`. The reversal works on the array that the filters
    // made, not on the stored rows.
    const movements = rowsOf(service.state.stockMovements, item.tenantId)
      .filter(({ inventoryItemId }) => inventoryItemId === item.id)
      .filter((movement) => !type || movement.type === type)
      .filter(({ createdAt }) => (!from || createdAt >= from) && (!to || createdAt <= to))
      .reverse();
    const page = pageOf(c, movements);
    return c.json({ ...page, items: page.items.map(movementView) });
  });

  api.get('/inventory-items/:id/usage', (c) => {
    need(c.get('caller'), 'INVENTORY_VIEW');
    const { id, tenantId } = itemNamed(c);
    const variantIds = rowsOf(service.state.recipeLines, tenantId)
      .filter(({ inventoryItemId }) => inventoryItemId === id)
      .map(({ variantId }) => variantId);
    // Recipes name variants, but the answer lists products, so the set merges several variants of
    // one product. A variant that is gone adds undefined, which matches no product.
    const productIds = new Set(
      variantIds.map((variantId) => service.state.variants.get(variantId)?.productId),
    );
    const products = rowsOf(service.state.products, tenantId).filter(({ deletedAt }) => !deletedAt);
    const consumedVia = (via: 'recipe' | 'modifier', consumes: (productId: string) => boolean) =>
      products
        .filter((one) => consumes(one.id))
        .map((one) => ({ id: one.id, name: one.name, via }));
    // A product that uses the item both in a recipe and as a modifier appears twice, told apart by
    // `via`.
    return c.json([
      ...consumedVia('recipe', (productId) => productIds.has(productId)),
      ...consumedVia('modifier', (productId) => isOptionOf(service.state, productId, id)),
    ]);
  });

  api.post('/inventory-items/:id/adjust', async (c) => {
    need(c.get('caller'), 'INVENTORY_ADJUST');
    const item = movableItem(c);
    // `cause` keeps the type and the notes, which go into the movement as they came.
    const { delta, ...cause } = await readBody(c, adjustment);
    // The answer is built from the same `item` afterwards, so it relies on `moveStock` changing
    // that object in place.
    moveStock(service, item, delta, { ...cause, createdByName: nameOf(c.get('caller')) });
    return c.json(itemView(item));
  });

  api.post('/inventory-items/:id/receive', async (c) => {
    need(c.get('caller'), 'INVENTORY_ADJUST');
    const item = movableItem(c);
    const { quantity, notes } = await readBody(c, receipt);
    moveStock(service, item, quantity, {
      type: 'STOCK_RECEIPT',
      notes,
      createdByName: nameOf(c.get('caller')),
    });
    return c.json(itemView(item));
  });

  addCollection<InventoryItem>(api, service, {
    path: 'inventory-items',
    what: 'el ítem',
    rows: (state) => state.inventoryItems,
    body: newItem,
    changes,
    // What a new item has where the body leaves a field out. The '0' also matters to `saved`,
    // which compares with exactly this text.
    defaults: () => ({
      name: '',
      unit: 'unidad',
      sku: null,
      quantityOnHand: '0',
      reorderPoint: null,
      unitCost: null,
      isActive: true,
      requiresOpeningCount: false,
      backedVariantId: null,
    }),
    // Records the opening quantity as a movement, so that the history accounts for all the stock.
    // The item is set back to 0 first, because `moveStock` adds the amount: an item created with
    // 12 would otherwise end at 24. Edits and items that start at 0 need no movement.
    saved(item, caller, isNew) {
      if (!isNew || item.quantityOnHand === '0') return;
      const first = item.quantityOnHand;
      item.quantityOnHand = '0';
      moveStock(service, item, first, { type: 'INITIAL_COUNT', createdByName: nameOf(caller) });
    },
    view: itemView,
    filters: ['isActive'],
    tests: {
      // Any value other than "true" selects the items that are not low.
      belowReorderPoint: (item, wanted) => isLow(item) === (wanted === 'true'),
      // Only "ingredient" narrows the list, to items that back no variant; other values let
      // everything through.
      kind: (item, kind) => kind !== 'ingredient' || item.backedVariantId === null,
    },
    searchIn: ['name', 'sku'],
    // Spanish collation puts ñ after n and accented vowels beside the plain ones.
    order: (a, b) => a.name.localeCompare(b.name, 'es'),
    may: {
      read: 'INVENTORY_VIEW',
      create: 'INVENTORY_ITEM_MANAGE',
      change: 'INVENTORY_ITEM_MANAGE',
    },
  });
};
