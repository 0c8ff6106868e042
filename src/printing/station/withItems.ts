import { withinLimit } from '@/core/api/timeLimit';
import { type OrderedItem, orderedItem } from '../documents/stillOrdered';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import type { OrderNow } from './asOrderStands';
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
  readOrder: (orderId: string) => Promise<OrderNow>,
  isOut: (item: OrderedItem) => boolean,
): Promise<PrintJob | null> {
  const { type, orderId, payloadJson: ticket } = job;
  if (!orderId || !isKitchenJobType(type) || !isKitchenModel(ticket)) return job;
  if (ticket.lines.every(({ item }) => item)) return job;
  const reading = withinLimit(readOrder(orderId), { milliseconds: LOOK_MS });
  const order = await reading.catch(() => null);
  if (!order) return job;
  const leftOf = (item: OrderedItem) => order.items.find(({ id }) => id === item.id)?.quantity ?? 0;
  const dishes = dishesOfLines(ticket.lines, order.ordered, {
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
