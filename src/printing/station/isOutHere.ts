import { asSetNow } from '@/core/dates/serviceClock';
import { listsDish, mayListDish } from '../kitchen-tickets/papersOfDishes';
import { QUEUED_WITHIN_MS } from '../kitchen-tickets/patience';
import { doublesOf } from '../kitchen-tickets/serversPapers';
import type { PaperDish } from '../kitchen-tickets/TicketRecord';
import { openTickets, ticketsOfOrder } from '../kitchen-tickets/ticketRecords';
import { isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs } from '../print-jobs/printJobsApi';
import { findServersPapers } from '../print-jobs/serversTicket';

/** Whether the service's paper is one whose dishes went out without it. This device takes it out of the queue. */
export async function isOutHere(job: PrintJob, branchId: string | null): Promise<boolean> {
  const doubles = (await openTickets()).flatMap((ticket) => {
    const account = ticket.orderId ?? ticket.accountId;
    return ticket.state.is === 'out early' && account ? doublesOf(ticket, account) : [];
  });
  if (!doubles.some((double) => findServersPapers([job], double).length > 0)) return false;
  // Guests may have ordered some of the same again.
  const jobs = await newestPrintJobs({}, { branchId });
  return doubles.some((double) =>
    findServersPapers(jobs, double).some((paper) => paper.job.id === job.id),
  );
}

/**
 * Whether it lists a dish that has come out here without the queue, as when the service didn't show that.
 * `isOrderKnown`: a line that stands for none of its dishes is one that the service has added to another.
 */
export async function isOnPaperHere(job: PrintJob, isOrderKnown = false): Promise<boolean> {
  const tickets = job.orderId ? await ticketsOfOrder(job.orderId) : [];
  return tickets.some(({ onPaper = [], soldAt }) => {
    // What was ordered later may be called the same.
    const isOfThen = Date.parse(job.createdAt) <= Date.parse(asSetNow(soldAt)) + QUEUED_WITHIN_MS;
    const lists = isOfThen ? mayListDish : isOrderKnown ? standsFor : listsDish;
    return onPaper.some((dish) => lists(job, dish));
  });
}

const standsFor = ({ payloadJson }: PrintJob, { id }: PaperDish) =>
  isKitchenModel(payloadJson) && payloadJson.lines.some(({ item }) => item?.id === id);
