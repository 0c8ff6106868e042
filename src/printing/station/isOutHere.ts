import { openTickets } from '../kitchen-tickets/ticketRecords';
import type { PrintJob } from '../print-jobs/PrintJob';
import { isServersTicket } from '../print-jobs/serversTicket';

/**
 * Whether the paper of a round is one that came out here without a network. Once the service has heard of that round,
 * this device takes the paper out of the queue.
 */
export const isOutHere = async (job: PrintJob): Promise<boolean> =>
  (await openTickets()).some(
    ({ isOut, accountId: orderId, dishes }) =>
      isOut && orderId && dishes && isServersTicket(job, { orderId, round: dishes.items }),
  );
