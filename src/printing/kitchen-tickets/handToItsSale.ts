import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { serviceNow } from '@/core/dates/serviceClock';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { DONE, type Outcome } from './Outcome';
import { ownTickets, SOME_ORDER } from './ownTickets';
import { ARRIVES_WITHIN_MS } from './patience';
import { ageOf, type NewTicket, type TicketRecord } from './ticketRecords';

const LOOK_MS = 5000;

/**
 * For what somebody has accepted from the web: the ticket belongs to the sale that it has become, whoever asks for
 * it. Nothing comes out of what was not accepted.
 */
export async function handToItsSale(
  ticket: TicketRecord,
  onlineOrderId: string,
  bringSale: (sale: NewTicket) => void,
): Promise<Outcome> {
  if (ownTickets.isUnderWay(onlineOrderId)) return { step: 'owed' };
  const { tenantId, branchId, soldAt, isLate, isAskedFor, mayBeOut } = ticket;
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const look = <Answer>(reading: Promise<Answer>) =>
    ownTickets.tell(SOME_ORDER, withinLimit(reading, { milliseconds: LOOK_MS }));
  try {
    const orderId =
      ticket.orderId ??
      (await look(fetchOnlineOrder(onlineOrderId, undefined, headers))).convertedToPosOrderId;
    if (!orderId) return ageOf(ticket) < ARRIVES_WITHIN_MS ? { step: 'owed' } : DONE;
    if (mayBeOut) {
      const { createdAt } = await look(fetchOrderById(orderId, undefined, headers));
      const ageOfSale = serviceNow() - Date.parse(createdAt);
      // A colleague has accepted it since, on a device that has its ticket.
      if (ageOf(ticket) - ageOfSale > ARRIVES_WITHIN_MS) return DONE;
    }
    const id = `${orderId}/accepted`;
    bringSale({ id, orderId, tenantId, branchId, soldAt, isLate, isAskedFor, mayBeOut });
    return DONE;
  } catch (error) {
    // Whoever has read that it may not be accepted doesn't expect it in the kitchen.
    if (mayBeOut) return { step: 'owed' };
    throw error;
  }
}
