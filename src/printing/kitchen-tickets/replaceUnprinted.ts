import { resolvePrintJob } from '../print-jobs/printJobsApi';
import type { FoundPapers } from './lookForPapers';
import type { TicketRecord } from './TicketRecord';
import { atTicket, changeTicket, settleTicket, takeUpTicket } from './ticketRecords';

/** What is still to come in another way, or says itself that it may be repeated, goes on. */
const isReplaced = ({ state }: TicketRecord) =>
  ['owed', 'in review', 'printing', 'failed'].includes(state.is);

/**
 * What did not come out of an order is part of its new paper, and is offered to nobody once more. This device
 * brings it no longer; what failed at the service stays there until the new paper is on its way. Answers null where
 * one of them came out after all while people were asking.
 */
export async function replaceUnprinted({ tickets, jobs }: FoundPapers) {
  const replaced: TicketRecord[] = [];
  async function bringBack() {
    for (const ticket of replaced) await changeTicket(ticket.id, () => ticket);
  }
  for (const ticket of tickets.filter(isReplaced)) {
    const isThere = await atTicket(ticket.id, async () => {
      const now = await takeUpTicket(ticket.id);
      return now && isReplaced(now) ? settleTicket(ticket.id) : null;
    });
    if (!isThere) {
      await bringBack();
      return null;
    }
    replaced.push(ticket);
  }
  return {
    bringBack,
    async discardFailed() {
      const failed = jobs.filter(({ status }) => status === 'FAILED');
      // Whoever sees to them there hears that it is on paper.
      await Promise.allSettled(failed.map(({ id }) => resolvePrintJob(id, false)));
    },
  };
}
