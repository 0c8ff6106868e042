import type Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { compareEs } from '@/core/text/collation';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { convertUnit } from '@/domain/stock/recipes/units';
import type { ProductSupplierLink } from '@/domain/stock/suppliers/types';
import { linesOnTheirWay } from './ordersOnTheirWay';

export type ReorderItem = Pick<InventoryItem, 'id' | 'name' | 'unit' | 'quantityOnHand'> & {
  reorderPoint: string;
};

export type ReorderLink = Omit<ProductSupplierLink, 'supplierName'> & {
  supplierName?: string | null;
};

export type SuggestedOrderLine = {
  inventoryItemId: string;
  itemName: string;
  /** In the item's own unit, as a decimal text. */
  stockNeeded: string;
  /** In packs of the supplier, without what earlier orders are still to bring. */
  quantityOrdered: number;
  /** Pesos for one pack. */
  unitCost: string;
  purchaseUnit: string;
  productSupplierId: string;
};

export type SuggestedOrder = {
  supplierId: string;
  supplierName?: string | null;
  lines: SuggestedOrderLine[];
};

export type UnassignedNeed = {
  inventoryItemId: string;
  itemName: string;
  unit: string;
  stockNeeded: string;
};

/** What to ask of whom, so that everything is back at its reorder point. */
export function suggestReorderOrders(
  items: readonly ReorderItem[],
  links: readonly ReorderLink[],
  earlier: readonly PurchaseOrder[] = [],
): { orders: SuggestedOrder[]; unassigned: UnassignedNeed[] } {
  const orders = new Map<string, SuggestedOrder>();
  const unassigned: UnassignedNeed[] = [];
  const linksOf = byItemId(links);
  const comingOf = byItemId(linesOnTheirWay(earlier));
  for (const { id: inventoryItemId, name: itemName, unit, ...stock } of items) {
    const needed = toDecimal(stock.reorderPoint).minus(stock.quantityOnHand);
    if (!needed.greaterThan(0)) continue;
    const stockNeeded = needed.toFixed();
    const itsLinks = linksOf(inventoryItemId);
    const link = chooseLink(itsLinks);
    if (!link) {
      unassigned.push({ inventoryItemId, itemName, unit, stockNeeded });
      continue;
    }
    const { supplierId, supplierName } = link;
    const missing = comingOf(inventoryItemId).reduce(
      (rest, line) => rest.minus(stockIn(line, itsLinks, unit)),
      needed,
    );
    const order = orders.get(supplierId) ?? { supplierId, supplierName, lines: [] };
    orders.set(supplierId, order);
    order.lines.push({
      inventoryItemId,
      itemName,
      stockNeeded,
      quantityOrdered: missing.greaterThan(0) ? packsFor(missing, link) : 0,
      unitCost: link.costPerPurchaseUnit,
      purchaseUnit: link.purchaseUnit,
      productSupplierId: link.id,
    });
  }
  const byItem = (a: { itemName: string }, b: { itemName: string }) =>
    compareEs(a.itemName, b.itemName);
  for (const { lines } of orders.values()) lines.sort(byItem);
  return {
    orders: [...orders.values()].sort((a, b) =>
      compareEs(a.supplierName ?? '', b.supplierName ?? ''),
    ),
    unassigned: unassigned.sort(byItem),
  };
}

/** A shop has thousands of items, and a link for each. */
function byItemId<Row extends { inventoryItemId: string }>(rows: readonly Row[]) {
  const found = new Map<string, Row[]>();
  for (const row of rows) {
    const others = found.get(row.inventoryItemId);
    if (others) others.push(row);
    else found.set(row.inventoryItemId, [row]);
  }
  return (itemId: string): readonly Row[] => found.get(itemId) ?? [];
}

function chooseLink(links: readonly ReorderLink[]) {
  const active = links.filter(({ isActive }) => isActive);
  return active.find(({ isPreferred }) => isPreferred) ?? active[0];
}

/**
 * In the item's own unit: a line counts either in that, or in what its supplier sells. Packs of one who no longer sells
 * it are enough: nobody knows what is in them, and a second order would bring as much again.
 */
function stockIn(
  { order: { supplierId }, unit, coming }: ReturnType<typeof linesOnTheirWay>[number],
  itsLinks: readonly ReorderLink[],
  ownUnit: string,
) {
  const pack = itsLinks.find(
    (link) => link.supplierId === supplierId && link.purchaseUnit === unit,
  );
  if (pack) return coming.times(sizeOf(pack));
  return coming.times((unit ? convertUnit(1, unit, ownUnit) : 1) ?? Number.POSITIVE_INFINITY);
}

const sizeOf = ({ packSize }: ReorderLink) => (Number(packSize) > 0 ? packSize : 1);

/** Whole packs, as many as the supplier sells at least and in steps of what they sell together. */
function packsFor(needed: Decimal, link: ReorderLink) {
  const { minOrderQty, orderMultiple } = link;
  let packs = needed.div(sizeOf(link)).ceil();
  if (packs.lessThan(minOrderQty || 0)) packs = toDecimal(minOrderQty || 0);
  const step = toDecimal(orderMultiple || 0);
  if (step.greaterThan(0)) packs = packs.div(step).ceil().times(step);
  return Math.max(packs.ceil().toNumber(), 1);
}
