import { listsDish } from '../kitchen-tickets/papersOfDishes';
import { openTickets, ticketsOfOrder } from '../kitchen-tickets/ticketRecords';
import type { PrintJob } from '../print-jobs/PrintJob';
import { isServersTicket } from '../print-jobs/serversTicket';

/**
 * Whether the paper of a round is one that came out here without a network. Once the service has heard of that round,
 * this device takes the paper out of the queue.
 */
export const isOutHere = async (job: PrintJob): Promise<boolean> =>
  (await openTickets()).some(
    ({ state, accountId: orderId, dishes }) =>
      state.is === 'out early' &&
      orderId &&
      dishes &&
      isServersTicket(job, { orderId, round: dishes.items }),
  );

/** Whether it lists a dish that has come out here without the queue, as when the service didn't show that. */
export async function isOnPaperHere(job: PrintJob): Promise<boolean> {
  const tickets = job.orderId ? await ticketsOfOrder(job.orderId) : [];
  return tickets.some(({ onPaper = [] }) => onPaper.some((dish) => listsDish(job, dish)));
}
