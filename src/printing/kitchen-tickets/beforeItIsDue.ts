import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { ARRIVES_WITHIN_MS } from './patience';
import { DONE, type Seen, type Step, WAIT } from './Step';
import { acceptedTicketId, reviewedTicketId } from './ticketIds';
import { ageOf, type TicketRecord } from './ticketRecords';

/** Some tickets are on record before anybody knows whether the kitchen gets their order. Null for all others. */
export function beforeItIsDue(ticket: TicketRecord, seen: Seen): Step | null {
  if (ticket.onlineOrderId) return ifAccepted(ticket, seen);
  if (ticket.isInDoubt) return ifSentOn(ticket, seen);
  return ticket.isHeldBack && !ticket.isAskedFor ? afterReview(ticket, seen) : null;
}

/**
 * For what somebody has accepted from the web: the ticket belongs to the sale that it has become, whoever asks for
 * it. Nothing comes out of what was not accepted.
 */
function ifAccepted(ticket: TicketRecord, { sale, now }: Seen): Step {
  if (!sale) return { do: 'look', at: 'sale' };
  if (sale.isUnderWay) return WAIT;
  const { tenantId, branchId, soldAt, isLate, isAskedFor, mayBeOut } = ticket;
  const { orderId, afterMs = 0 } = sale;
  if (!orderId) return ageOf(ticket, now) < ARRIVES_WITHIN_MS ? WAIT : DONE;
  // A colleague has accepted it since, on a device that has its ticket.
  if (afterMs > ARRIVES_WITHIN_MS) return DONE;
  const id = acceptedTicketId(orderId);
  const instead = { id, orderId, tenantId, branchId, soldAt, isLate, isAskedFor, mayBeOut };
  return { ...DONE, instead };
}

/**
 * For an order that somebody here has sent on to the kitchen without hearing of it: its ticket comes out once it
 * turns out to be there, and says that a colleague may have printed it, too.
 */
function ifSentOn(ticket: TicketRecord, { review, now }: Seen): Step {
  if (!review) return { do: 'look', at: 'review' };
  const { settings, order } = review;
  const { orderId, tenantId, branchId, soldAt, mayBeOut } = ticket;
  if (!settings || !order || !orderId) return WAIT;
  // Without a review, its ticket was printed when it was taken.
  if (!settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status)) return DONE;
  if (order.status === 'PENDING') return ageOf(ticket, now) < ARRIVES_WITHIN_MS ? WAIT : DONE;
  const id = reviewedTicketId(orderId);
  return { ...DONE, instead: { id, orderId, tenantId, branchId, soldAt, mayBeOut } };
}

/** Whoever sends an order on prints its ticket, unless the branch has stopped reviewing: then this device does. */
function afterReview({ orderId }: TicketRecord, { review, kitchen }: Seen): Step | null {
  if (!review) return { do: 'look', at: 'review' };
  const { settings, order } = review;
  if (!settings || !order || !orderId || waitsForReview(order, settings)) return WAIT;
  if (order.status === 'PENDING') return null;
  const isSentOn = settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status);
  if (isSentOn) return DONE;
  // Whoever has sent it on after the last look may have done so with its ticket, or without.
  if (!kitchen) return { do: 'look', at: 'kitchen' };
  if (kitchen.hasTicket) return DONE;
  return {
    do: 'stop',
    changes: { step: 'failed', problem: 'La revisión se apagó mientras esperaba' },
    tell: [
      'unsent',
      'La revisión de pedidos se apagó mientras este esperaba. Fijate si la cocina ya lo tiene.',
    ],
  };
}
