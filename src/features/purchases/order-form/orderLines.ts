/*
 * Holds the fields of a new purchase order as text and turns them into the request. `newLine`
 * starts a line from a stock item; `buildOrder` gives back either the order or the message for the
 * first problem it meets.
 */
import { isCalendarDate } from '@/core/dates/calendarDate';
import { toDecimal } from '@/core/money/money';
import { plainQuantity } from '@/core/text/quantity';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { hasCentavos } from '@/domain/stock/purchases/orderTexts';
import type { CreatePurchaseOrderDto } from '@/domain/stock/purchases/types';

export type OrderLine = {
  inventoryItemId: string;
  /** In which the quantity and the cost are meant. */
  unit: string;
  /** Both as their fields hold them. */
  quantity: string;
  unitCost: string;
};

export type OrderFields = {
  supplierId: string | null;
  expectedDate: string;
  notes: string;
  lines: readonly OrderLine[];
};

/** One of the item, for what it cost last time. */
export const newLine = ({ id, unit, unitCost }: InventoryItem): OrderLine => ({
  inventoryItemId: id,
  unit,
  quantity: '1',
  unitCost: unitCost ? shownCost(unitCost) : '',
});

/**
 * Without centavos the cost is rounded to whole pesos; with them, all its decimals are written.
 */
const shownCost = (cost: string) => toDecimal(cost).toFixed(hasCentavos(cost) ? undefined : 0);

/** What is sent of the form, or what is wrong with it. */
export function buildOrder({
  supplierId,
  lines,
  ...rest
}: OrderFields): CreatePurchaseOrderDto | string {
  if (!supplierId) return 'Elegí un proveedor.';
  const items = lines.flatMap(({ inventoryItemId, quantity, unitCost }) => {
    const quantityOrdered = plainQuantity(quantity);
    // Written as a negation so that NaN is left out too, along with empty and zero quantities.
    if (!(Number(quantityOrdered) > 0)) return [];
    return [{ inventoryItemId, quantityOrdered, unitCost: plainQuantity(unitCost) || '0' }];
  });
  if (items.length === 0) return 'Agregá al menos un ítem con cantidad.';
  // Goes over all lines, including those left out above for having no quantity.
  const wrongCost = lines.map(({ unitCost }) => costProblem(unitCost)).find(Boolean);
  if (wrongCost) return wrongCost;
  const expectedDate = rest.expectedDate.trim();
  if (expectedDate && !isCalendarDate(expectedDate)) return 'Fecha inválida (usá AAAA-MM-DD).';
  const notes = rest.notes.trim();
  // Spreading an empty string adds nothing, so a blank date or note leaves no key behind.
  return { supplierId, ...(expectedDate && { expectedDate }), ...(notes && { notes }), items };
}
