import { withinLimit } from '@/core/api/timeLimit';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketLine } from '../documents/formatKitchenTicket';
import { itemName, labelledOption } from '../documents/printedNames';
import { type OrderedItem, orderedItem } from '../documents/stillOrdered';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { plainName } from '../print-jobs/serversTicket';
import type { OrderNow } from './asOrderStands';

/** The cook waits. */
const LOOK_MS = 2000;

/**
 * The service's own papers name dishes by their names only, as do those of a cart, and list what guests have given
 * back. With those of the order, this station knows which of them came out before, and which nobody has to cook. Of two
 * that are called the same, it is the one that `isOut` says nothing of, and rather one that guests have kept: they
 * order the same again. Null where nothing is left.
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
  const rank = (item: OrderedItem) => 2 * Number(isOut(item)) + Number(leftOf(item) === 0);
  const unlisted = [...order.ordered].sort((a, b) => rank(a) - rank(b));
  const lines = ticket.lines.flatMap((line) => {
    const index = unlisted.findIndex((item) => isDish(line, item));
    const [dish] = index < 0 ? [] : unlisted.splice(index, 1);
    const item = dish ?? order.ordered.find((one) => isChoiceOf(line, one));
    if (line.item || !item) return line;
    const left = leftOf(item);
    if (left === 0) return [];
    const quantity = (line.quantity * left) / item.quantity;
    return { ...line, quantity, item: orderedItem({ ...item, quantity: left }) };
  });
  if (lines.length === 0 && ticket.lines.length > 0) return null;
  return { ...job, payloadJson: { ...ticket, lines } };
}

type Item = PosOrder['items'][number];

const isDish = ({ name, quantity }: KitchenTicketLine, item: Item) =>
  plainName(itemName(item)) === plainName(name) && item.quantity === quantity;

/** Some options have a line of their own. */
const isChoiceOf = ({ name, quantity }: KitchenTicketLine, item: Item) =>
  item.options.some(
    (option) =>
      plainName(labelledOption(option)) === plainName(name) &&
      option.quantity * item.quantity === quantity,
  );
