import { Decimal } from 'decimal.js';
import { newId } from '../engine/ids';
import type { Service } from '../engine/service';
import type { Variant } from '../records/catalog';
import type { Order, OrderItem, Refund } from '../records/sales';
import type { BranchStock, InventoryItem, RecipeLine, StockMovement } from '../records/stock';
import { put, rowsOf, type State } from '../state';
import { tellOfLowStock } from './managerMails';
import { isBegunToPay } from './pricing';

/** Quantities go out without trailing zeros: "3.000" reads as three thousand in Chile. */
export const quantityText = (quantity: Decimal.Value) => new Decimal(quantity).toFixed();

type Cause = Pick<StockMovement, 'type'> &
  Partial<Pick<StockMovement, 'notes' | 'createdByName' | 'posOrderId'>>;

/** The one way in which stock changes: it leaves a movement behind. */
export function moveStock(
  { state, clock }: Service,
  item: InventoryItem,
  delta: Decimal.Value,
  cause: Cause,
): void {
  const before = item.quantityOnHand;
  item.quantityOnHand = quantityText(new Decimal(before).plus(delta));
  tellOfLowStock(state, item, before);
  put(state.stockMovements, {
    notes: null,
    createdByName: null,
    posOrderId: null,
    ...cause,
    id: newId(),
    tenantId: item.tenantId,
    inventoryItemId: item.id,
    delta: quantityText(delta),
    balanceAfter: item.quantityOnHand,
    createdAt: clock.iso(),
  });
}

export const recipeOf = (state: State, variantId: string): RecipeLine[] =>
  state.recipeLines.of(variantId);

/** What one unit sold takes of the item, with what is lost in preparing it. */
export const consumedPerUnit = ({ quantityRequired, wasteFactor }: RecipeLine): Decimal =>
  new Decimal(quantityRequired).div(new Decimal(1).minus(wasteFactor));

/** What one choice of an option takes: its own ingredients, or those of the variant that it stands for. */
export function consumedByOption(state: State, optionId: string) {
  const variantId = state.modifierOptions.get(optionId)?.linkedVariantId;
  if (variantId) {
    return recipeOf(state, variantId).map((line) => ({ ...line, amount: consumedPerUnit(line) }));
  }
  return [...state.optionRecipes.values()]
    .filter(({ modifierOptionId }) => modifierOptionId === optionId)
    .map((line) => ({ ...line, amount: new Decimal(line.quantityRequired) }));
}

/** Whether a product offers an option that takes the item. */
export const isOptionOf = (state: State, productId: string, itemId: string): boolean =>
  state.modifierAssignments
    .of(productId)
    .flatMap(({ modifierGroupId }) => state.modifierOptions.of(modifierGroupId))
    .some(({ id }) =>
      consumedByOption(state, id).some(({ inventoryItemId }) => inventoryItemId === itemId),
    );

const unitsOf = ({ quantity, measureQuantity }: OrderItem) =>
  new Decimal(measureQuantity ?? 1).times(quantity);

/** How much was sold of each variant; what a combo is made of counts for itself. */
const unitsSold = (items: readonly OrderItem[]) =>
  items.flatMap((item) => [
    { variantId: item.variantId ?? '', units: unitsOf(item) },
    ...item.components.map(({ variantId = '', quantity }) => ({
      variantId,
      units: unitsOf(item).times(quantity),
    })),
  ]);

export function consumedBy(state: State, items: readonly OrderItem[]): Map<string, Decimal> {
  const consumed = new Map<string, Decimal>();
  const consume = (itemId: string, amount: Decimal) =>
    consumed.set(itemId, amount.toDecimalPlaces(4).plus(consumed.get(itemId) ?? 0));
  for (const { variantId, units } of unitsSold(items)) {
    const variant: Variant | undefined = state.variants.get(variantId);
    if (!variant?.trackInventory) continue;
    for (const line of recipeOf(state, variant.id)) {
      consume(line.inventoryItemId, consumedPerUnit(line).times(units));
    }
  }
  for (const item of items) {
    for (const { modifierOptionId, quantity } of item.options) {
      for (const { inventoryItemId, amount } of consumedByOption(state, modifierOptionId)) {
        consume(inventoryItemId, amount.times(quantity).times(item.quantity));
      }
    }
  }
  return consumed;
}

/** Whether the branch counts the order's ingredients as used by now. */
function isConsumed(state: State, order: Order): boolean {
  const { locationId, status } = order;
  if (['CANCELLED', 'VOIDED', 'REFUNDED'].includes(status)) return false;
  switch (state.branches.get(locationId)?.settings.inventoryDeductionTrigger) {
    case 'ON_ORDER':
      return true;
    case 'ON_PAYMENT':
      return status === 'COMPLETED' || isBegunToPay(order);
    case 'MANUAL':
      return false;
    default:
      return status === 'COMPLETED';
  }
}

/**
 * Brings the stock in line with an order, however often it changes. Each line is taken once, as its recipe was
 * then: neither a refund nor another recipe changes what has been cooked.
 */
export function settleStock(service: Service, order: Order): void {
  if (isConsumed(service.state, order)) take(service, order);
  else giveBack(service, order);
}

function take(service: Service, order: Order): void {
  const { state } = service;
  const open = order.items.filter(({ isTaken }) => !isTaken);
  const items = open.map((item) => ({
    ...item,
    quantity: item.quantity - returnedOf(state, order, item),
  }));
  for (const [itemId, amount] of consumedBy(state, items)) {
    const item = state.inventoryItems.get(itemId);
    if (!item || amount.isZero()) continue;
    moveStock(service, item, amount.neg(), { type: 'ORDER_DEDUCTION', posOrderId: order.id });
  }
  for (const [shelf, units] of soldFromShelves(state, order, items)) moveSold(shelf, order, units);
  for (const item of open) item.isTaken = true;
}

function returnedOf(state: State, { payments, tenantId }: Order, { id }: OrderItem): number {
  if (!payments.some(({ refundedAmount }) => Number(refundedAmount) > 0)) return 0;
  return rowsOf(state.refunds, tenantId)
    .flatMap(({ items }) => items)
    .filter(({ posOrderItemId }) => posOrderItemId === id)
    .reduce((sum, { quantity }) => sum + quantity, 0);
}

/** What a customer brings back is on its shelf at once. Whatever is refunded later evens out another recipe. */
export function returnGoods(service: Service, order: Order, returned: Refund['items']): void {
  const { state } = service;
  const items = returned.flatMap(({ posOrderItemId, quantity }) => {
    const line = order.items.find(({ id, isTaken }) => id === posOrderItemId && isTaken);
    return line ? [{ ...line, quantity }] : [];
  });
  for (const [itemId, amount] of consumedBy(state, items)) {
    const item = state.inventoryItems.get(itemId);
    if (!item || amount.isZero()) continue;
    moveStock(service, item, amount, { type: 'ORDER_RETURN', posOrderId: order.id });
  }
  for (const [shelf, units] of soldFromShelves(state, order, items)) {
    moveSold(shelf, order, units.neg());
  }
}

function giveBack(service: Service, order: Order): void {
  const { state } = service;
  if (!order.items.some(({ isTaken }) => isTaken)) return;
  const taken = new Map<string, Decimal>();
  for (const { posOrderId, inventoryItemId, delta } of rowsOf(
    state.stockMovements,
    order.tenantId,
  )) {
    if (posOrderId !== order.id) continue;
    taken.set(inventoryItemId, new Decimal(taken.get(inventoryItemId) ?? 0).minus(delta));
  }
  for (const [itemId, amount] of taken) {
    const item = state.inventoryItems.get(itemId);
    if (!item || amount.isZero()) continue;
    moveStock(service, item, amount, { type: 'ORDER_RETURN', posOrderId: order.id });
  }
  for (const shelf of shelvesOf(state, order)) {
    const sold = shelf.soldBy[order.id];
    if (sold) moveSold(shelf, order, new Decimal(sold).neg());
  }
  for (const item of order.items) item.isTaken = false;
}

type Place = Pick<Order, 'tenantId' | 'locationId'>;

const shelvesOf = (state: State, { tenantId, locationId }: Place) =>
  rowsOf(state.branchStock, tenantId).filter(({ branchId }) => branchId === locationId);

/** Where each branch counts for itself, what it sells leaves its own shelves. */
export function soldFromShelves(state: State, place: Place, items: readonly OrderItem[]) {
  const sold = new Map<BranchStock, Decimal>();
  const shelves = new Map(shelvesOf(state, place).map((shelf) => [shelf.variantId, shelf]));
  for (const { variantId, units } of unitsSold(items)) {
    const shelf = shelves.get(variantId);
    if (shelf) sold.set(shelf, units.plus(sold.get(shelf) ?? 0));
  }
  return sold;
}

function moveSold(shelf: BranchStock, { id }: Order, units: Decimal): void {
  shelf.quantityOnHand = quantityText(new Decimal(shelf.quantityOnHand).minus(units));
  shelf.soldBy[id] = quantityText(units.plus(shelf.soldBy[id] ?? 0));
}
