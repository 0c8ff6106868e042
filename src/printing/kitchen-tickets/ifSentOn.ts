import { settingsAt } from '../places/settingsAt';
import { CALLED_OFF, DONE, type Outcome } from './Outcome';
import { ARRIVES_WITHIN_MS } from './patience';
import { readTicketOrder } from './readTicketOrder';
import { ageOf, type NewTicket, type TicketRecord } from './ticketRecords';

const SETTINGS_FRESH_MS = 5000;

/**
 * For an order that somebody here has sent on to the kitchen without hearing of it: its ticket comes out once it
 * turns out to be there, and says that a colleague may have printed it, too.
 */
export async function ifSentOn(
  ticket: TicketRecord,
  bringOrder: (ticket: NewTicket) => void,
): Promise<Outcome> {
  const { orderId, tenantId, branchId, soldAt, mayBeOut } = ticket;
  const [settings, order] = await Promise.all([
    settingsAt(branchId, SETTINGS_FRESH_MS),
    readTicketOrder(ticket).catch(() => undefined),
  ]);
  if (!settings || !order || !orderId) return { step: 'owed' };
  // Without a review, its ticket was printed when it was taken.
  if (!settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status)) return DONE;
  if (order.status === 'PENDING') {
    return ageOf(ticket) < ARRIVES_WITHIN_MS ? { step: 'owed' } : DONE;
  }
  bringOrder({ id: `${orderId}/reviewed`, orderId, tenantId, branchId, soldAt, mayBeOut });
  return DONE;
}
