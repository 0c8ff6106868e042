import { withinLimit } from '@/core/api/timeLimit';
import { serviceNow } from '@/core/dates/serviceClock';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { type OrderedItem, stillOrdered } from '../documents/stillOrdered';
import { OVERDUE_MS } from '../kitchen-tickets/patience';
import type { PrintJob } from '../print-jobs/PrintJob';

/** What comes in while the station listens is printed sooner, and says what the order says. */
const UP_TO_DATE_MS = 20_000;
/** The cook waits. */
const LOOK_MS = 2000;

const DAY_MS = 24 * 3_600_000;

/** It has waited for a station that was off for days. What people have put back into the queue is wanted now. */
export const hasWaitedADay = ({ attempts, createdAt }: PrintJob): boolean =>
  attempts === 0 && serviceNow() - Date.parse(createdAt) > DAY_MS;

/** Its order may have changed since. */
export const hasWaited = ({ createdAt }: PrintJob): boolean =>
  serviceNow() - Date.parse(createdAt) >= UP_TO_DATE_MS;

export type OrderNow = {
  status: OrderStatus;
  tableLabel: string | null;
  ordered: PosOrder['items'];
  /** Without what its guests gave back. */
  items: readonly OrderedItem[];
  /** The ids of those that cooks have made without it, from their screens. */
  readMade: () => Promise<ReadonlySet<string>>;
};

const NONE: ReadonlySet<string> = new Set();

/**
 * A kitchen ticket that has waited for its printer, as it is right now: its guests may have moved, or have eaten.
 * Null when its order was called off, or all that it lists, and when its guests have paid and left days ago.
 */
export async function asOrderStands(
  job: PrintJob,
  readOrder: (orderId: string) => Promise<OrderNow>,
): Promise<KitchenTicketModel | null> {
  const { createdAt, orderId, payloadJson } = job;
  const ticket = payloadJson as KitchenTicketModel;
  const age = serviceNow() - Date.parse(createdAt);
  if (!hasWaited(job)) return ticket;
  const order = orderId
    ? await withinLimit(readOrder(orderId), { milliseconds: LOOK_MS }).catch(() => null)
    : null;
  if (order && CALLED_OFF.includes(order.status)) return null;
  if (order?.status === 'COMPLETED' && hasWaitedADay(job)) return null;
  const lines = order ? stillOrdered(ticket.lines, order.items, ({ item }) => item) : ticket.lines;
  if (lines.length === 0 && ticket.lines.length > 0) return null;
  const made = order
    ? await withinLimit(order.readMade(), { milliseconds: LOOK_MS }).catch(() => NONE)
    : NONE;
  // Other senders don't say what their lines stand for.
  const isMade = lines.some(({ item }) => (item ? made.has(item.id) : made.size > 0));
  return {
    ...ticket,
    lines,
    tableLabel: order?.tableLabel ?? ticket.tableLabel,
    ...(age > OVERDUE_MS && { isOverdue: true }),
    ...(isMade && !ticket.isCopy && { mayBeRepeated: true }),
  };
}
