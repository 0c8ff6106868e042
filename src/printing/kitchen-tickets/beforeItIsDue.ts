import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { ARRIVES_WITHIN_MS } from './patience';
import { printsByItself } from './printsByItself';
import { DONE, failed, type Seen, type Step, WAIT } from './Step';
import type { TicketRecord, Waiting } from './TicketRecord';
import { acceptedTicketId, reviewedTicketId } from './ticketIds';
import { ageOf } from './ticketRecords';

/** Some tickets are on record before anybody knows whether the kitchen gets their order. Null for all others. */
export function beforeItIsDue(ticket: TicketRecord, state: Waiting, seen: Seen): Step | null {
  if (state.is === 'accepting') return ifAccepted(ticket, seen);
  if (state.is === 'sending on') return ifSentOn(ticket, !state.first, seen);
  return state.is === 'in review' && !ticket.wanted ? afterReview(ticket, seen) : null;
}

/**
 * For what somebody has accepted from the web: the ticket belongs to the sale that it has become, whoever asks for
 * it. Nothing comes out of what was not accepted.
 */
function ifAccepted(ticket: TicketRecord, { sale, now }: Seen): Step {
  if (!sale) return { do: 'look', at: 'sale' };
  if (sale.isUnderWay) return WAIT;
  const { tenantId, branchId, soldAt, isLate, wanted, repeated } = ticket;
  const { orderId, afterMs = 0 } = sale;
  if (!orderId) return ageOf(ticket, now) < ARRIVES_WITHIN_MS ? WAIT : DONE;
  // A colleague has accepted it since, on a device that has its ticket.
  if (afterMs > ARRIVES_WITHIN_MS) return DONE;
  const id = acceptedTicketId(orderId);
  const instead = { id, orderId, tenantId, branchId, soldAt, isLate, wanted, repeated };
  return { ...DONE, instead };
}

/**
 * For an order that somebody here sends on to the kitchen, perhaps without hearing of it: its ticket comes out once
 * it turns out to be there.
 */
function ifSentOn(ticket: TicketRecord, isFirst: boolean, { review, kitchen, now }: Seen): Step {
  if (!review) return { do: 'look', at: 'review' };
  const { settings, order } = review;
  const { orderId, tenantId, branchId, kind, soldAt, repeated, sentOn } = ticket;
  if (!settings || !order || !orderId) return WAIT;
  // Without a review, its ticket was printed when it was taken.
  if (!settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status)) return DONE;
  if (order.status === 'PENDING') return ageOf(ticket, now) < ARRIVES_WITHIN_MS ? WAIT : DONE;
  // Whoever was first has printed it, and the dishes must not be cooked twice.
  if (!isFirst) return { ...DONE, tell: ['sent before', orderId] };
  // People may have printed it before.
  if (!kitchen) return { do: 'look', at: 'kitchen' };
  const { hasTicket } = kitchen;
  const isOfTill = (order.channel ?? 'POS') === 'POS';
  const isQueuedUnmarked = hasTicket && !isOfTill && printsByItself(kind, order.channel, settings);
  const instead = {
    id: reviewedTicketId(orderId),
    orderId,
    tenantId,
    branchId,
    soldAt,
    repeated: repeated ?? (hasTicket === false ? undefined : ('perhaps' as const)),
    isReviewed: true,
    sentOn,
    // A paper that says so takes the place of the service's own.
    wanted: isQueuedUnmarked ? ('anywhere' as const) : undefined,
  };
  return { ...DONE, instead };
}

/** Whoever sends an order on prints its ticket, unless the branch has stopped reviewing: then this device does. */
function afterReview(ticket: TicketRecord, { review, kitchen }: Seen): Step | null {
  if (!review) return { do: 'look', at: 'review' };
  const { settings, order } = review;
  if (!settings || !order || !ticket.orderId || waitsForReview(order, settings)) return WAIT;
  if (order.status === 'PENDING') return null;
  const isSentOn = settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status);
  if (isSentOn) return DONE;
  // Whoever has sent it on after the last look may have done so with its ticket, or without.
  if (!kitchen) return { do: 'look', at: 'kitchen' };
  if (kitchen.hasTicket) return DONE;
  return {
    do: 'stop',
    changes: { state: failed('La revisión se apagó mientras esperaba', ticket) },
    tell: [
      'unsent',
      'La revisión de pedidos se apagó mientras este esperaba. Fijate si la cocina ya lo tiene.',
    ],
  };
}
