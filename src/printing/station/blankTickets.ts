import { serviceNow } from '@/core/dates/serviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';
import { OVERDUE_MS } from '../kitchen-tickets/patience';
import { isKitchenJobType } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';

/** By their ids. Null once they had their second turn: what fails again is left to people. */
const failed = new Map<string, PrintJob | null>();
onClearUser(() => failed.clear());

/**
 * Kitchen tickets that failed here before anything came out. Of a web order, nobody else puts them back into the queue,
 * and the first one would be cooked last, if at all.
 */
export const blankTickets = {
  note(job: PrintJob) {
    if (isKitchenJobType(job.type) && !failed.has(job.id)) failed.set(job.id, job);
  },
  /** Later ones are left to people, too: they have seen to their dishes by then. */
  at: (printerId: string): PrintJob[] =>
    [...failed.values()].filter(
      (job): job is PrintJob =>
        job?.printerId === printerId && serviceNow() - Date.parse(job.createdAt) < OVERDUE_MS,
    ),
  endTurn: ({ id }: PrintJob) => void failed.set(id, null),
};
