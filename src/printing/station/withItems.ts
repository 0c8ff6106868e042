import { withinLimit } from '@/core/api/timeLimit';
import type { PosOrder } from '@/domain/orders/types';
import { type OrderedItem, orderedItem } from '../documents/stillOrdered';
import type { TicketRecord } from '../kitchen-tickets/TicketRecord';
import { ticketsOfOrder } from '../kitchen-tickets/ticketRecords';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import type { DrainServices } from './DrainServices';
import { dishesOfLines } from './dishesOfLines';

/** The cook waits. */
const LOOK_MS = 2000;

/**
 * The service's own papers name dishes by their names only, as do those of a cart, and list what guests have given
 * back. With those of the order, this station knows which of them came out before, and which nobody has to cook. Null
 * where nothing is left.
 */
export async function withItems(
  job: PrintJob,
  { readOrder, inTime }: Pick<DrainServices, 'readOrder' | 'inTime'>,
  isOut: (item: OrderedItem) => boolean,
): Promise<PrintJob | null> {
  const { type, orderId, payloadJson: ticket } = job;
  if (!orderId || !isKitchenJobType(type) || !isKitchenModel(ticket)) return job;
  if (ticket.lines.every(({ item }) => item)) return job;
  const [order, tickets] = await Promise.all([
    inTime(readOrder(orderId)).catch(() => null),
    withinLimit(ticketsOfOrder(orderId), { milliseconds: LOOK_MS }).catch(() => null),
  ]);
  if (!order) return job;
  const leftOf = (item: OrderedItem) => order.items.find(({ id }) => id === item.id)?.quantity ?? 0;
  const dishes = dishesOfLines(ticket.lines, withSoldLast(order.ordered, tickets ?? []), {
    isOut,
    isKept: (item) => leftOf(item) > 0,
  });
  const lines = ticket.lines.flatMap((line) => {
    const item = dishes.get(line);
    if (!item) return line;
    const left = leftOf(item);
    if (left === 0) return [];
    const quantity = (line.quantity * left) / item.quantity;
    return { ...line, quantity, item: orderedItem({ ...item, quantity: left }) };
  });
  if (lines.length === 0 && ticket.lines.length > 0) return null;
  return { ...job, payloadJson: { ...ticket, lines } };
}

/**
 * Of two that are alike, a paper lists rather the one that has not come out for a sale of this device. That says
 * nothing of which printer it was, so no dish is left out because of it.
 */
function withSoldLast(items: PosOrder['items'], tickets: readonly TicketRecord[]) {
  const sold = new Set(tickets.flatMap(({ onPaper = [] }) => onPaper.map(({ id }) => id)));
  return [...items].sort((a, b) => Number(sold.has(a.id)) - Number(sold.has(b.id)));
}
