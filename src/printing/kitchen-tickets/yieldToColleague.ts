import { withinLimit } from '@/core/api/timeLimit';
import { claimJob } from '../print-jobs/claimJob';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs, resolvePrintJob } from '../print-jobs/printJobsApi';
import { listsDish } from './papersOfDishes';
import { paperDish, type QueuedTicket } from './TicketRecord';
import { settleTicket } from './ticketRecords';

const LOOK_MS = 2000;

/**
 * Two people may press in the same moment, and neither device sees what the other one is about to send. Whoever was
 * second takes the paper out of the queue again, unless it is being printed. Answers the papers of the first.
 */
export async function yieldToColleague(
  own: readonly QueuedTicket[],
  known: readonly PrintJob[],
): Promise<{ first: PrintJob[]; isTwice: boolean }> {
  const first: PrintJob[] = [];
  let isTwice = false;
  const [ticket] = own;
  const jobs = ticket ? await readJobs(ticket) : [];
  const isNew = ({ id }: PrintJob) =>
    ![...known.map((job) => job.id), ...own.map(({ state }) => state.job.id)].includes(id);
  for (const { id, orderId, branchId, rest, state } of own) {
    const sent = jobs.find((job) => job.id === state.job.id);
    const twin = jobs.find(
      (job) =>
        (job.orderId ?? null) === orderId &&
        isNew(job) &&
        ['PENDING', 'SENT', 'PRINTED'].includes(job.status) &&
        isBefore(job, sent) &&
        rest?.items.every((dish) => listsDish(job, paperDish(dish))),
    );
    if (!sent || !twin) continue;
    first.push(twin);
    if ((await claimJob(sent.id, branchId)) === 'ours') {
      await settleTicket(id);
      void resolvePrintJob(sent.id, false, { branchId }).catch(() => undefined);
    } else isTwice = true;
  }
  return { first, isTwice };
}

const readJobs = ({ branchId }: QueuedTicket) =>
  withinLimit(newestPrintJobs({}, { branchId }), { milliseconds: LOOK_MS }).catch(() => []);

const isBefore = (job: PrintJob, other: PrintJob | undefined) =>
  other !== undefined && `${job.createdAt} ${job.id}` < `${other.createdAt} ${other.id}`;
