/*
 * Fills the restaurant's stock: items with their opening quantities, recipe lines that tie menu
 * variants to items, production recipes, goods resold as they are, and suppliers. Rows refer to
 * each other by ids derived from names, so an item must be spelled the same in each list that
 * mentions it. The catalog and the branches have to be in the state before, because recipes are
 * laid over existing variants and the last step changes branch settings.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { foresee } from '../flows/demandForecast';
import { moveStock } from '../flows/stockBook';
import { variantsOf } from '../flows/variants';
import type { Variant } from '../records/catalog';
import type { InventoryItem, ProductionLine } from '../records/stock';
import { put, rowsOf, type State } from '../state';
import { RESTAURANT } from './businesses';
import { productId } from './catalog';
import {
  SAMPLE_ITEMS,
  SAMPLE_PRODUCTION,
  SAMPLE_RECIPES,
  SAMPLE_RESALE,
  SAMPLE_SUPPLIERS,
  type SampleResale,
  type SampleSupplier,
} from './stock';

/**
 * The same name gives the same id, so a link can be written without looking the item up. A
 * misspelled name still yields an id, just one that no item has.
 */
export const itemId = (name: string): string => idOf(`inventory item ${RESTAURANT} ${name}`);
export const supplierId = (name: string): string => idOf(`supplier ${RESTAURANT} ${name}`);

type NewItem = Pick<InventoryItem, 'name' | 'unit'> & Partial<InventoryItem>;

/**
 * The id and the zero quantity come after the spread, so a caller can't override them.
 */
function addItem(service: Service, item: NewItem, stock: string): InventoryItem {
  const added = put<InventoryItem>(service.state.inventoryItems, {
    tenantId: RESTAURANT,
    sku: null,
    reorderPoint: null,
    unitCost: null,
    isActive: true,
    requiresOpeningCount: false,
    backedVariantId: null,
    deletedAt: null,
    ...item,
    id: itemId(item.name),
    quantityOnHand: '0',
  });
  // The row starts at '0' and its opening stock is booked as an INITIAL_COUNT movement, so the
  // quantity has a movement behind it.
  moveStock(service, added, stock, { type: 'INITIAL_COUNT', createdByName: 'Camila Rojas' });
  return added;
}

/**
 * Besides adding the line, this switches on stock tracking for the variant, so a variant without a
 * recipe line is left as it was.
 */
function addLine(
  state: State,
  variant: Variant,
  item: string,
  quantityRequired: string,
  wasteFactor = '0',
): void {
  variant.trackInventory = true;
  put(state.recipeLines, {
    id: idOf(`recipe ${variant.id} ${item}`),
    tenantId: RESTAURANT,
    variantId: variant.id,
    inventoryItemId: itemId(item),
    quantityRequired,
    wasteFactor,
  });
}

/**
 * A recipe is given per product and repeated for each of its variants, so a product with two sizes
 * gets the same quantities for both.
 */
function addRecipes(state: State): void {
  for (const [product, lines] of Object.entries(SAMPLE_RECIPES)) {
    for (const variant of variantsOf(state, productId(product))) {
      for (const line of lines) addLine(state, variant, ...line);
    }
  }
}

function addProduction(state: State): void {
  for (const { name, notes, takes, yields } of SAMPLE_PRODUCTION) {
    // Takes the role first and gives back a mapper, so inputs and outputs share one conversion. A
    // missing waste factor counts as 0.
    const lineOf =
      (role: ProductionLine['role']) =>
      ([item, quantity, wasteFactor = 0]: [string, number, number?]) => ({
        inventoryItemId: itemId(item),
        role,
        quantity,
        wasteFactor,
      });
    put(state.productionRecipes, {
      id: idOf(`production recipe ${RESTAURANT} ${name}`),
      tenantId: RESTAURANT,
      name,
      notes,
      items: [...takes.map(lineOf('INPUT')), ...yields.map(lineOf('OUTPUT'))],
      deletedAt: null,
    });
  }
}

/**
 * Each variant becomes a stock item of its own, with a recipe of exactly one unit of that item.
 */
export function addResale(service: Service, goods: readonly SampleResale[]): void {
  for (const { product, stock, low = null, cost } of goods) {
    variantsOf(service.state, productId(product)).forEach((variant, index) => {
      // A product 'Bebida en lata' with a variant 'Cola' gives the item 'Bebida en lata Cola',
      // while the variant 'Estándar' leaves the product's name alone.
      const name = variant.name === 'Estándar' ? product : `${product} ${variant.name}`;
      const item = {
        name,
        unit: 'unidad',
        reorderPoint: low,
        unitCost: cost?.toFixed(2) ?? null,
        backedVariantId: variant.id,
      };
      // Stock is matched to variants by position, and a variant beyond the end of the list starts
      // at '0'.
      addItem(service, item, stock[index] ?? '0');
      addLine(service.state, variant, name, '1');
    });
  }
}

export function addSuppliers(state: State, suppliers: readonly SampleSupplier[]): void {
  for (const { name, contact, terms, leadDays, sells, phone = null, ...rest } of suppliers) {
    const id = supplierId(name);
    // Spread last into the supplier and into its links, so these values win over anything in rest.
    const shared = { tenantId: RESTAURANT, isActive: true, deletedAt: null };
    put(state.suppliers, {
      id,
      name,
      phone,
      address: null,
      contactName: contact,
      paymentTerms: terms,
      leadTimeDays: leadDays,
      ...rest,
      ...shared,
    });
    for (const [item, purchaseUnit, packSize, cost] of sells) {
      put(state.productSuppliers, {
        id: idOf(`supplier link ${id} ${item}`),
        inventoryItemId: itemId(item),
        supplierId: id,
        purchaseUnit,
        packSize,
        costPerPurchaseUnit: cost.toFixed(2),
        minOrderQty: null,
        orderMultiple: null,
        isPreferred: true,
        ...shared,
      });
    }
  }
}

/** One stock for all branches of the restaurant, which sells nothing that it can't make. */
export function addInventory(service: Service): void {
  const { state } = service;
  for (const { name, unit, stock, low, cost, sku, countedAtOpening } of SAMPLE_ITEMS) {
    const settings = {
      sku: sku ?? null,
      reorderPoint: low ?? null,
      unitCost: cost?.toFixed(2) ?? null,
      requiresOpeningCount: countedAtOpening ?? false,
    };
    addItem(service, { name, unit, ...settings }, stock);
  }
  // The steps below go from items to recipes to suppliers, and the forecast runs last, once all of
  // them are in the state.
  addRecipes(state);
  addProduction(state);
  addResale(service, SAMPLE_RESALE);
  addSuppliers(state, SAMPLE_SUPPLIERS);
  foresee(service, RESTAURANT);
  // Set on the branches themselves, so a branch added to the state after this keeps its own
  // setting.
  for (const branch of rowsOf(state.branches, RESTAURANT)) {
    branch.settings.inventoryBlockOnInsufficient = true;
  }
}
