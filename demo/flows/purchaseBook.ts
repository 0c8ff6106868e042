/*
 * Holds the rules for purchase orders that the routes call: opening one, checking its lines,
 * booking deliveries and taking the supplier's confirmation. Line quantities and prices are in the
 * unit that was ordered, which may be a pack, and receive turns them into stock units before it
 * touches cost and stock. The functions change the order object they are given. Their callers
 * choose the order and, for receive, also check that its status allows the step.
 */
import { Decimal } from 'decimal.js';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import type { PurchaseOrder, PurchaseOrderLine } from '../records/purchases';
import type { InventoryItem } from '../records/stock';
import { findIn, put, rowsOf, type State } from '../state';
import { moveStock, quantityText } from './stockBook';

type NewLine = Pick<PurchaseOrderLine, 'inventoryItemId' | 'quantityOrdered' | 'unitCost'> & {
  productSupplierId?: string;
};

export type NewPurchaseOrder = Pick<PurchaseOrder, 'tenantId' | 'supplierId'> & {
  expectedDate?: string;
  notes?: string;
  items: NewLine[];
};

/**
 * Pending is measured against what was ordered; confirmedQuantity plays no part in it.
 */
export const pendingOf = ({ quantityOrdered, quantityReceived }: PurchaseOrderLine): Decimal =>
  new Decimal(quantityOrdered).minus(quantityReceived);

/** Whether the business has it, and nobody has deleted it. */
const isKnown = (
  row: { tenantId: string; deletedAt: string | null } | undefined,
  tenantId: string,
) => row?.tenantId === tenantId && row.deletedAt === null;

type Asked = Pick<NewPurchaseOrder, 'tenantId' | 'supplierId' | 'items'>;

/** Lines are kept as they were ordered: quantities in packs where the line names the pack. */
export function linesOf(state: State, { tenantId, supplierId, items }: Asked): PurchaseOrderLine[] {
  // isKnown gives true or false, so the || null turns a false into the null that stands for a
  // missing row.
  found(isKnown(state.suppliers.get(supplierId), tenantId) || null, 'el proveedor');
  // Each stock item may appear once. Items A, B, A make a set of 2 against 3 lines and are
  // refused.
  if (new Set(items.map(({ inventoryItemId }) => inventoryItemId)).size < items.length) {
    throw new Refusal(400, null, 'Un ítem está dos veces en la orden.');
  }
  return items.map(({ productSupplierId, ...item }) => {
    found(isKnown(state.inventoryItems.get(item.inventoryItemId), tenantId) || null, 'el ítem');
    // The link between supplier and item is optional, but one that is named must match both the
    // supplier of the order and the item of the line.
    const link = productSupplierId && state.productSuppliers.get(productSupplierId);
    const isOwn = link && link.supplierId === supplierId;
    if (productSupplierId && !(isOwn && link.inventoryItemId === item.inventoryItemId)) {
      throw new Refusal(400, null, 'El proveedor no vende ese ítem.');
    }
    return {
      ...item,
      id: newId(),
      productSupplierId: productSupplierId ?? null,
      quantityReceived: '0',
      confirmedQuantity: null,
    };
  });
}

export function openPurchaseOrder(
  { state, clock }: Service,
  order: NewPurchaseOrder,
): PurchaseOrder {
  const { tenantId, supplierId, expectedDate, notes } = order;
  // The number is the count of the business's orders plus one, so it relies on orders staying in
  // the state; cancelling only changes their status. The tenth order is OC-0010, and the ten
  // thousandth is OC-10000, since padStart does not shorten.
  const number = rowsOf(state.purchaseOrders, tenantId).length + 1;
  const needsApproval = state.tenants.get(tenantId)?.purchaseOrderApprovalRequired;
  // linesOf runs while the argument is being built, so a refused line throws before put stores
  // anything.
  return put(state.purchaseOrders, {
    id: newId(),
    tenantId,
    poNumber: `OC-${String(number).padStart(4, '0')}`,
    status: needsApproval ? 'DRAFT' : 'APPROVED',
    supplierId,
    orderDate: clock.iso(),
    expectedDate: expectedDate ?? null,
    notes: notes ?? null,
    publicToken: null,
    lines: linesOf(state, order),
    receiptIds: [],
  });
}

type Received = { purchaseOrderItemId: string; quantity: string };

/** What came in at another price makes the whole stock dearer or cheaper. A line without a price says nothing. */
function blendCost(item: InventoryItem, units: Decimal, unitCost: Decimal): void {
  // A weighted average: 10 in stock at 2.00 and 5 received at 3.50 are worth 37.50 together, which
  // makes 2.50 each. Stock below zero counts as zero, and so does stock that has no cost yet, so
  // then the delivery alone sets the cost. The units must be above zero, or the division could be
  // by zero.
  if (unitCost.isZero()) return;
  const inStock = item.unitCost === null ? new Decimal(0) : Decimal.max(item.quantityOnHand, 0);
  const worth = inStock.times(item.unitCost ?? 0).plus(units.times(unitCost));
  item.unitCost = worth.div(inStock.plus(units)).toFixed(2);
}

/** Books a delivery once, however often a device sends it. */
export function receive(
  service: Service,
  order: PurchaseOrder,
  { items, offlineId }: { items: Received[]; offlineId?: string },
  createdByName: string,
): void {
  if (offlineId && order.receiptIds.includes(offlineId)) return;
  // Lines are found and compared with what is pending before the loop below writes. If 4 are
  // pending and an entry brings 5, the delivery is refused with nothing booked.
  const deliveries = items.map(({ purchaseOrderItemId, quantity }) => {
    const line = found(
      order.lines.find(({ id }) => id === purchaseOrderItemId),
      'la línea de la orden',
    );
    if (pendingOf(line).lessThan(quantity)) {
      throw new Refusal(409, null, 'La cantidad supera lo pendiente de la orden.');
    }
    return { line, quantity };
  });
  for (const { line, quantity } of deliveries) {
    // Without a supplier link the pack size is 1. Two packs of 12 at 24.00 become 24 units at 2.00
    // each, while quantityReceived grows by 2, because the line counts in packs.
    const { packSize = '1' } =
      service.state.productSuppliers.get(line.productSupplierId ?? '') ?? {};
    line.quantityReceived = quantityText(new Decimal(line.quantityReceived).plus(quantity));
    const item = found(service.state.inventoryItems.get(line.inventoryItemId), 'el ítem');
    const units = new Decimal(quantity).times(packSize);
    // The cost is blended before moveStock, because it needs the quantity on hand from before this
    // delivery.
    blendCost(item, units, new Decimal(line.unitCost).div(packSize));
    moveStock(service, item, units, {
      type: 'STOCK_RECEIPT',
      notes: order.poNumber,
      createdByName,
    });
  }
  // The id is noted only after the booking, so a delivery that was refused can be sent again with
  // the same id.
  if (offlineId) order.receiptIds.push(offlineId);
  const isDone = order.lines.every((line) => !pendingOf(line).greaterThan(0));
  order.status = isDone ? 'RECEIVED' : 'PARTIALLY_RECEIVED';
}

/** What the supplier can deliver, by the id of the line. The rest is confirmed as it was ordered. */
export function confirmOrder(
  { realtime }: Service,
  order: PurchaseOrder,
  quantities: ReadonlyMap<string, string> = new Map(),
): void {
  // Only a sent order waits for an answer, so confirming a second time gets a 409 and does not
  // overwrite the first.
  if (order.status !== 'SENT') {
    throw new Refusal(409, null, 'La orden ya no espera confirmación.');
  }
  for (const line of order.lines) {
    line.confirmedQuantity = quantities.get(line.id) ?? line.quantityOrdered;
  }
  order.status = 'CONFIRMED';
  realtime.emit(order.tenantId, 'purchase_order:confirmed', { poNumber: order.poNumber });
}

/** The supplier opens the link and confirms, some items with less than was ordered. */
export function supplierConfirms(
  service: Service,
  { poNumber, quantities = {} }: { poNumber: string; quantities?: Record<string, string> },
): void {
  const { state } = service;
  const order = found(
    findIn(state.purchaseOrders, (one) => one.poNumber === poNumber),
    'la orden',
  );
  // The quantities come by item name and are turned into line ids here. A line whose item is not
  // named is left out, and confirmOrder then takes its ordered quantity.
  const confirmed = order.lines.flatMap(({ id, inventoryItemId }) => {
    const quantity = quantities[state.inventoryItems.get(inventoryItemId)?.name ?? ''];
    return quantity === undefined ? [] : [[id, quantity] as const];
  });
  confirmOrder(service, order, new Map(confirmed));
}
