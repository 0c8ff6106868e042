import { withinLimit } from '@/core/api/timeLimit';
import { itemName } from '../documents/printedNames';
import { type OrderedItem, orderedItem } from '../documents/stillOrdered';
import { isKitchenJobType, isKitchenModel, isOfDevice } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { plainName } from '../print-jobs/serversTicket';
import type { OrderNow } from './asOrderStands';

/** The cook waits. */
const LOOK_MS = 2000;

/**
 * The service's own papers name dishes by their names only. With those of the order, this station knows which of them
 * came out before, and which were taken back. Of two that are called the same, it is the one that `isOut` says nothing
 * of: guests order the same again.
 */
export async function withItems(
  job: PrintJob,
  readOrder: (orderId: string) => Promise<OrderNow>,
  isOut: (item: OrderedItem) => boolean,
): Promise<PrintJob> {
  const { type, orderId, payloadJson: ticket } = job;
  if (!orderId || !isKitchenJobType(type) || !isKitchenModel(ticket) || isOfDevice(job)) return job;
  const reading = withinLimit(readOrder(orderId), { milliseconds: LOOK_MS });
  const order = await reading.catch(() => null);
  const left = [...(order?.items ?? [])].sort((a, b) => Number(isOut(a)) - Number(isOut(b)));
  const lines = ticket.lines.map((line) => {
    const isIt = (item: OrderNow['items'][number]) =>
      plainName(itemName(item)) === plainName(line.name) && item.quantity === line.quantity;
    const index = left.findIndex(isIt);
    const [item] = index < 0 ? [] : left.splice(index, 1);
    return line.item || !item ? line : { ...line, item: orderedItem(item) };
  });
  return { ...job, payloadJson: { ...ticket, lines } };
}
