import { toDecimal } from '@/core/money/money';
import { formatQuantity, plainQuantity, withUnit } from '@/core/text/quantity';
import type { PurchaseOrderItem, ReceivePurchaseOrderDto } from '@/domain/stock/purchases/types';

/** By the id of the line, as quantity fields hold them. */
export type Quantities = Readonly<Record<string, string>>;

type Goods = ReceivePurchaseOrderDto['items'];

/** Below zero where more came than was ordered. */
export const pendingOf = ({ quantityOrdered, quantityReceived }: PurchaseOrderItem) =>
  toDecimal(quantityOrdered).minus(quantityReceived);

/** What the supplier promised and has not brought yet; null for what nobody promised. */
function confirmedRemaining({ confirmedQuantity, quantityReceived }: PurchaseOrderItem) {
  if (confirmedQuantity == null) return null;
  const rest = toDecimal(confirmedQuantity).minus(quantityReceived);
  return rest.isNegative() ? toDecimal(0) : rest;
}

/** What is still to come: no more than the supplier promised, once they have. */
export const comingOf = (line: PurchaseOrderItem) => confirmedRemaining(line) ?? pendingOf(line);

/** What is promised is expected now; of the rest nobody knows. */
export function expectedQuantities(lines: readonly PurchaseOrderItem[]): Quantities {
  const expected = lines.flatMap((line) => {
    const promised = confirmedRemaining(line);
    const pending = pendingOf(line);
    if (!promised?.greaterThan(0) || !pending.greaterThan(0)) return [];
    return [[line.id, (promised.lessThan(pending) ? promised : pending).toFixed()]];
  });
  return Object.fromEntries(expected);
}

/** Without what is complete by now: its field takes nothing more, not even a correction. */
export const ofOpenLines = (
  lines: readonly PurchaseOrderItem[],
  quantities: Quantities,
): Quantities =>
  Object.fromEntries(
    lines
      .filter((line) => pendingOf(line).greaterThan(0))
      .map(({ id }) => [id, quantities[id] ?? '']),
  );

/** Where the supplier promised less than was ordered: "Harina: 20 de 25,5 kg". */
export const shortPromises = (lines: readonly PurchaseOrderItem[]): string[] =>
  lines.flatMap(({ inventoryItemName, quantityOrdered, confirmedQuantity, unit }) => {
    if (confirmedQuantity == null || !toDecimal(confirmedQuantity).lessThan(quantityOrdered)) {
      return [];
    }
    const ordered = withUnit(quantityOrdered, unit ?? '');
    return [`${inventoryItemName ?? 'Ítem'}: ${formatQuantity(confirmedQuantity)} de ${ordered}`];
  });

/** What came of each line, or what is wrong with it. */
export function readDelivery(
  lines: readonly PurchaseOrderItem[],
  quantities: Quantities,
): Goods | string {
  const goods: Goods = [];
  for (const line of lines) {
    const quantity = plainQuantity(quantities[line.id] ?? '');
    if (!quantity || !toDecimal(quantity).greaterThan(0)) continue;
    if (pendingOf(line).lessThan(quantity)) {
      return `No puedes recibir más de lo pendiente en "${line.inventoryItemName ?? 'ítem'}"`;
    }
    goods.push({ purchaseOrderItemId: line.id, quantity });
  }
  return goods.length > 0 ? goods : 'Ingresa al menos una cantidad a recibir';
}
