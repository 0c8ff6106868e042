/*
 * Sums up the stock of the tenant: its value, what runs low and what moved. Value and low stock
 * are as they stand now, whatever days were asked for, and only the movements are limited to the
 * period.
 */
import { Decimal } from 'decimal.js';
import type { InventoryReport } from '@/domain/reports/useInventoryReport';
import type { InventoryItem } from '../../records/stock';
import { rowsOf } from '../../state';
import { isLow, stockOf } from '../inventoryItems';
import { quantityText } from '../stockBook';
import { type Asked, groupBy, pesos } from './asked';
import { sumOf, within } from './sales';

/** What is short counts for nothing, not for less. */
export const stockValue = (items: readonly InventoryItem[]) =>
  sumOf(items, ({ quantityOnHand, unitCost }) =>
    Decimal.max(quantityOnHand, 0).times(unitCost ?? 0),
  );

export function inventory({ state, branch, days }: Asked): InventoryReport {
  const items = stockOf(state, branch.tenantId);
  // An item without a cost is left out and counted as missing one, while a cost of zero counts as
  // known.
  const costed = items.filter(({ unitCost }) => unitCost !== null);
  const low = items.filter(isLow);
  const isInTime = within(branch, days);
  const movements = rowsOf(state.stockMovements, branch.tenantId).filter(({ createdAt }) =>
    isInTime(createdAt),
  );
  // Of 10 items with 3 lacking a cost, 7 are valued and 3 reported missing. Movements are added
  // with their signs, so -5 and 2 of one type make -3.
  return {
    ...days,
    valuation: {
      totalValue: pesos(stockValue(costed)),
      itemsValued: costed.length,
      itemsMissingCost: items.length - costed.length,
    },
    lowStockCount: low.length,
    lowStock: low.map(({ id, name, quantityOnHand, reorderPoint }) => ({
      inventoryItemId: id,
      name,
      quantityOnHand,
      reorderPoint,
    })),
    movementsAvailable: true,
    movements: [...groupBy(movements, ({ type }) => type)].map(([type, own]) => ({
      type,
      count: own.length,
      totalDelta: quantityText(sumOf(own, ({ delta }) => delta)),
    })),
  };
}
