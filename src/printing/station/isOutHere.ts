import { asSetNow } from '@/core/dates/serviceClock';
import { listsDish, mayListDish } from '../kitchen-tickets/papersOfDishes';
import { QUEUED_WITHIN_MS } from '../kitchen-tickets/patience';
import { doubleOf } from '../kitchen-tickets/ticketParts';
import { openTickets, ticketsOfOrder } from '../kitchen-tickets/ticketRecords';
import type { PrintJob } from '../print-jobs/PrintJob';
import { isServersTicket } from '../print-jobs/serversTicket';

/**
 * Whether the paper of a round is one that came out here without a network. Once the service has heard of that round,
 * this device takes the paper out of the queue.
 */
export const isOutHere = async (job: PrintJob): Promise<boolean> =>
  (await openTickets()).some((ticket) => {
    const { state, accountId, dishes } = ticket;
    const isOut = state.is === 'out early' && accountId && dishes;
    return isOut && isServersTicket(job, doubleOf(ticket, accountId));
  });

/** Whether it lists a dish that has come out here without the queue, as when the service didn't show that. */
export async function isOnPaperHere(job: PrintJob): Promise<boolean> {
  const tickets = job.orderId ? await ticketsOfOrder(job.orderId) : [];
  return tickets.some(({ onPaper = [], soldAt }) => {
    // What was ordered later may be called the same.
    const isOfThen = Date.parse(job.createdAt) <= Date.parse(asSetNow(soldAt)) + QUEUED_WITHIN_MS;
    return onPaper.some((dish) => (isOfThen ? mayListDish : listsDish)(job, dish));
  });
}
