import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { hasJoined, joinedPart } from '../documents/joinedPart';
import { orderedItem, stillOrdered } from '../documents/stillOrdered';
import { withKnownChoices } from '../documents/withKnownChoices';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import type { RoutedOrder } from '../paired-printers/printKitchen';
import type { TicketRecord } from './ticketRecords';

/** What a ticket says. */
export type TicketContents = {
  /** `part`: what was added to an order, or what a cart held while nobody could read the order. */
  kind: 'order' | 'rest' | 'part';
  order: RoutedOrder;
  roundLabel?: string | null;
};

/** Null for an order that nobody could read, and of which nothing else is known. */
export function ticketContents(
  { dishes, roundLabel, orderId, isLate, rest }: TicketRecord,
  order: PosOrder | undefined,
): TicketContents | null {
  if (rest) return { kind: 'rest', order: order ? asItStands(order, rest) : rest, roundLabel };
  if (!dishes) return order ? { kind: 'order', order } : null;
  const account = order ?? { ...dishes, id: orderId ?? dishes.id };
  // Who opened the account has told the kitchen of the rest.
  const hasGrown = order ? hasJoined(dishes, order) : orderId !== null && hasKitchenTicket(orderId);
  if (roundLabel || hasGrown) {
    const label = roundLabel ?? KITCHEN_ROUND_LABEL;
    return { kind: 'part', order: ofCart(joinedPart(dishes, account)), roundLabel: label };
  }
  if (!order) return { kind: 'part', order: ofCart({ ...dishes, id: account.id }) };
  // The kitchen sees how long its guests have waited.
  const createdAt = isLate ? dishes.createdAt : order.createdAt;
  return { kind: 'order', order: { ...withKnownChoices(order, dishes), createdAt } };
}

/** The lines of a cart have ids as well. */
const ofCart = (order: PrintedOrder) => order as RoutedOrder;

/** It was divided among printers earlier, perhaps before the service had heard of it. */
const asItStands = ({ orderNumber, qrToken, items }: PosOrder, rest: RoutedOrder): RoutedOrder => ({
  ...rest,
  orderNumber: rest.orderNumber ?? orderNumber,
  qrToken: rest.qrToken ?? qrToken,
  items: stillOrdered(rest.items, items, orderedItem),
});
