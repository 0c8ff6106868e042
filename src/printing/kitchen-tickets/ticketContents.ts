import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { hasJoined, joinedPart } from '../documents/joinedPart';
import { withKnownChoices } from '../documents/withKnownChoices';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import type { RoutedOrder } from '../paired-printers/printKitchen';
import type { TicketRecord } from './ticketRecords';

/** What a ticket says. */
export type TicketContents = { roundLabel?: string | null } & (
  | { kind: 'order' | 'rest'; order: RoutedOrder }
  /** What was added to an order, or what a cart held. It knows no stations. */
  | { kind: 'part'; order: PrintedOrder }
);

/** Null for an order that nobody could read, and of which nothing else is known. */
export function ticketContents(
  { dishes, roundLabel, orderId, isLate, rest }: TicketRecord,
  order: PosOrder | undefined,
): TicketContents | null {
  if (rest) return { kind: 'rest', order: rest, roundLabel };
  if (!dishes) return order ? { kind: 'order', order } : null;
  const account = order ?? { ...dishes, id: orderId ?? dishes.id };
  // Who opened the account has told the kitchen of the rest.
  const hasGrown = order ? hasJoined(dishes, order) : orderId !== null && hasKitchenTicket(orderId);
  if (roundLabel || hasGrown) {
    const label = roundLabel ?? KITCHEN_ROUND_LABEL;
    return { kind: 'part', order: joinedPart(dishes, account), roundLabel: label };
  }
  if (!order) return { kind: 'part', order: { ...dishes, id: account.id } };
  // The kitchen sees how long its guests have waited.
  const createdAt = isLate ? dishes.createdAt : order.createdAt;
  return { kind: 'order', order: { ...withKnownChoices(order, dishes), createdAt } };
}
