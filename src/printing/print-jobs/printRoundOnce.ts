import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { formatKitchenTicket, type KitchenTicketModel } from '../documents/formatKitchenTicket';
import { pause } from '../transport/pause';
import { claimJob } from './claimJob';
import { isKitchenJobType, isKitchenModel } from './jobTypes';
import { newestJobs } from './newestJobs';
import type { PrintJob } from './PrintJob';
import { listPrintJobs, markPrintJobFailed, markPrintJobPrinted } from './printJobsApi';

/** The kitchen waits for its ticket. */
const LOOK_MS = 2500;

type Round = {
  /** What was added, under the id of its order. */
  round: PrintedOrder;
  /** The branch's kitchen printer. */
  printerId: string;
  /** Answers whether it came out. */
  print: () => Promise<boolean>;
};

/**
 * The server also queues later rounds for the kitchen printer of the branch. Whoever claims that job
 * first prints it. While nobody can tell, this device does: a ticket too many is better than none.
 * Answers what became of it: a failure that was reported stands among the server's own.
 */
export async function printRoundOnce({
  round,
  printerId,
  print,
}: Round): Promise<'done' | 'failed' | 'reported'> {
  const job = await Promise.race([findQueued(round, printerId), pause(LOOK_MS)]).catch(
    () => undefined,
  );
  if (!job) return (await print()) ? 'done' : 'failed';
  if (!(await claim(job))) return 'done';
  if (await print()) {
    await markPrintJobPrinted(job.id).catch(() => undefined);
    return 'done';
  }
  return markPrintJobFailed(job.id).then(
    () => 'reported',
    () => 'failed',
  );
}

async function findQueued(round: PrintedOrder, printerId: string) {
  const jobs = await newestJobs((page) => listPrintJobs({ printerId, limit: 100, page }));
  const dishes = dishesOf(formatKitchenTicket(round));
  return jobs
    .filter(({ orderId, type }) => orderId === round.id && isKitchenJobType(type))
    .filter(({ payloadJson: ticket }) => isKitchenModel(ticket) && isSameRound(ticket, dishes))
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))[0];
}

/** The first ticket of an order has no such label. */
const isSameRound = (ticket: KitchenTicketModel, dishes: string) =>
  Boolean(ticket.roundLabel) && dishesOf(ticket) === dishes;

const dishesOf = ({ lines }: KitchenTicketModel) =>
  lines
    .map(({ quantity, name }) => `${quantity} ${name}`)
    .sort()
    .join();

async function claim({ id, status }: PrintJob): Promise<boolean> {
  if (status !== 'PENDING') return status === 'FAILED' || status === 'CANCELLED';
  return (await claimJob(id, null)) !== 'taken';
}
