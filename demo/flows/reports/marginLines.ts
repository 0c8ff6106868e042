import { Decimal } from 'decimal.js';
import type { OrderItem, Refund } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { amountPaid } from '../pricing';
import { costOf } from '../recipes';
import { consumedByOption } from '../stockBook';
import { refundsOf } from './refundReport';
import { type Days, salesOf, sumOf } from './sales';
import { linesOf, type SoldLine, shareOut, unitsOf } from './soldLines';

/** What was given back counts below zero. */
export type MarginLine = SoldLine & {
  /** Null when nobody knows it. */
  cost: Decimal | null;
  isSale: boolean;
};

/** What one unit costs: as the owner says, or by its recipe. Null when something is unknown. */
function unitCostOf(state: State, variantId: string): Decimal | null {
  const variant = state.variants.get(variantId);
  if (!variant) return null;
  if (variant.cost) return new Decimal(variant.cost);
  const { totalCost, breakdown } = costOf(state, variant);
  const isKnown = breakdown.length > 0 && breakdown.every(({ hasCost }) => hasCost);
  return isKnown ? new Decimal(totalCost) : null;
}

/** What one choice takes from the stock. Null when something of it has no cost. */
function optionCostOf(state: State, optionId: string): Decimal | null {
  const costs = consumedByOption(state, optionId).map(({ inventoryItemId, amount }) => {
    const unitCost = state.inventoryItems.get(inventoryItemId)?.unitCost;
    return unitCost ? amount.times(unitCost) : null;
  });
  return costs.every((cost) => cost !== null) ? Decimal.sum(0, ...costs) : null;
}

/** Reads each recipe once, however often it was sold. */
function costReader(state: State) {
  const known = new Map<string, Decimal | null>();
  const unitCost = (variantId: string | null = '') => {
    const id = variantId ?? '';
    if (!known.has(id)) known.set(id, unitCostOf(state, id));
    return known.get(id) ?? null;
  };
  /** Unless the owner says what it costs: its parts, and what it adds to them, such as a bag. */
  const comboCost = ({ variantId, components }: OrderItem) => {
    const variant = state.variants.get(variantId ?? '');
    if (!variant || variant.cost) return unitCost(variantId);
    const { totalCost, breakdown } = costOf(state, variant);
    const costs = components.map((part) => unitCost(part.variantId)?.times(part.quantity));
    const isKnown =
      breakdown.every(({ hasCost }) => hasCost) && costs.every((cost) => cost !== undefined);
    return isKnown ? Decimal.sum(totalCost, ...costs) : null;
  };
  const choicesCost = ({ options }: OrderItem) => {
    const costs = options.map(({ modifierOptionId, quantity }) =>
      optionCostOf(state, modifierOptionId)?.times(quantity),
    );
    return costs.every((cost) => cost !== undefined) ? Decimal.sum(0, ...costs) : null;
  };
  return (item: OrderItem): Decimal | null => {
    const cost = item.components.length > 0 ? comboCost(item) : unitCost(item.variantId);
    const choices = choicesCost(item);
    if (!cost || !choices) return null;
    // Whole pesos, so that all rows together are the total.
    return cost.times(unitsOf(item)).plus(choices.times(item.quantity)).round();
  };
}

/** How much of a refund is for each line: for those that it names, or for all that was paid. */
function refundedLines(state: State, { posOrderId, items, amount }: Refund): SoldLine[] {
  const order = state.orders.get(posOrderId);
  if (!order) return [];
  const total = amountPaid(order);
  const lines = linesOf([{ order, soldAt: order.createdAt, total }]);
  const returned = lines.map(({ item, revenue }) => {
    const units = items.find(({ posOrderItemId }) => posOrderItemId === item.id)?.quantity ?? 0;
    return items.length ? revenue.times(units).div(item.quantity) : revenue;
  });
  const goods = sumOf(returned, (revenue) => revenue);
  const refunded = items.length ? new Decimal(amount) : goods.times(amount).div(total).round();
  return shareOut(refunded, returned).map((part, index) => ({
    ...(lines[index] as SoldLine),
    revenue: part.neg(),
  }));
}

/** The goods come back with the last of the money, as they do in the stock. */
function returnsGoods(state: State, { id, tenantId, posOrderId }: Refund): boolean {
  if (state.orders.get(posOrderId)?.status !== 'REFUNDED') return false;
  const last = rowsOf(state.refunds, tenantId).findLast((one) => one.posOrderId === posOrderId);
  return last?.id === id;
}

/** What was sold in those days and what was given back in them, whenever it had been bought. */
export function marginLines(state: State, branch: Branch, days: Days): MarginLine[] {
  const costOfItem = costReader(state);
  const sold = linesOf(salesOf(state, branch, days)).map((line) => ({
    ...line,
    cost: costOfItem(line.item),
    isSale: true,
  }));
  const givenBack = refundsOf(state, branch, days).flatMap((refund) => {
    const share = returnsGoods(state, refund) ? -1 : 0;
    return refundedLines(state, refund).map((line) => ({
      ...line,
      cost: costOfItem(line.item)?.times(share) ?? null,
      isSale: false,
    }));
  });
  return [...sold, ...givenBack];
}
