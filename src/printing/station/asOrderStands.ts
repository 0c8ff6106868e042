import { withinLimit } from '@/core/api/timeLimit';
import type { OrderStatus } from '@/domain/orders/types';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { CALLED_OFF } from '../kitchen-tickets/Outcome';
import type { PrintJob } from '../print-jobs/PrintJob';

/** What comes in while the station listens is printed sooner, and says what the order says. */
const NEWS_MS = 20_000;
const OVERDUE_MS = 10 * 60_000;
/** The cook waits. */
const LOOK_MS = 2000;

export type OrderNow = { status: OrderStatus; tableLabel: string | null };

/**
 * A kitchen ticket that has waited for its printer, as it is right now: its guests may have moved, or have eaten.
 * Null when its order was called off.
 */
export async function asOrderStands(
  { createdAt, orderId, payloadJson }: PrintJob,
  readOrder: (orderId: string) => Promise<OrderNow>,
): Promise<KitchenTicketModel | null> {
  const ticket = payloadJson as KitchenTicketModel;
  const age = Date.now() - Date.parse(createdAt);
  if (age < NEWS_MS) return ticket;
  const order = orderId
    ? await withinLimit(readOrder(orderId), { milliseconds: LOOK_MS }).catch(() => null)
    : null;
  if (order && CALLED_OFF.includes(order.status)) return null;
  return {
    ...ticket,
    tableLabel: order?.tableLabel ?? ticket.tableLabel,
    ...(age > OVERDUE_MS && { isOverdue: true }),
  };
}
