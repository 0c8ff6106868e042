import { optionName } from '@/domain/orders/optionNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { isOut, type KitchenTicketModel } from '../documents/formatKitchenTicket';
import { itemName } from '../documents/printedNames';
import { jobIdentity } from './createPrintJob';
import { isKitchenJobType, isKitchenModel } from './jobTypes';
import type { PrintJob } from './PrintJob';
import { newestPrintJobs } from './printJobsApi';

export type ServersTicket = {
  orderId: string;
  /** What was added to the order. Missing for its first ticket. */
  round?: readonly PrintedOrder['items'][number][];
  /** The order had no dishes before that, and the service may not call it a round. */
  isFirst?: boolean;
  /**
   * For what came out here before the service had answered: when an earlier try had arrived, or never did. A later job
   * says in its lines that they are on paper, or is another round of the same.
   */
  arrivedBy?: number;
  /** What this device has sent without an answer, word for word. */
  sent?: object;
};

/** Jobs that stand for a ticket. Two rounds may list the same, and each has a job of its own. */
const found = new Set<string>();

export const noteServersTicket = (jobId: string) => void found.add(jobId);

/** The job in which the service has queued a ticket by itself, or somebody whose answer got lost. */
export function findServersTicket(jobs: readonly PrintJob[], wanted: ServersTicket) {
  const [job = null] = jobs
    .filter((one) => !found.has(one.id) && isServersTicket(one, wanted))
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  return job;
}

export function isServersTicket(
  job: PrintJob,
  { orderId, round, isFirst, arrivedBy = Number.POSITIVE_INFINITY, sent }: ServersTicket,
): boolean {
  const { payloadJson: ticket } = job;
  if (!isTicketOf(orderId, job) || !isKitchenModel(ticket)) return false;
  if (sent) return jobIdentity(job) === jobIdentity({ ...job, payloadJson: sent });
  if (Date.parse(job.createdAt) > arrivedBy && !ticket.lines.some(isOut)) return false;
  const isRound = Boolean(ticket.roundLabel);
  return round ? (isFirst || isRound) && listsSameDishes(ticket, round) : !isRound;
}

const isTicketOf = (orderId: string, job: PrintJob) =>
  job.orderId === orderId && isKitchenJobType(job.type) && job.status !== 'CANCELLED';

/** A later round says nothing about the first ticket. */
const isRound = ({ payloadJson: ticket }: PrintJob) =>
  isKitchenModel(ticket) && Boolean(ticket.roundLabel);

/** Whether the kitchen gets the first ticket of an order already, or got it by then, through any of its printers. */
export async function hasKitchenJob(
  orderId: string,
  branchId: string | null,
  by = Number.POSITIVE_INFINITY,
): Promise<boolean> {
  const jobs = await newestPrintJobs({}, { branchId });
  return jobs.some(
    (job) => isTicketOf(orderId, job) && !isRound(job) && Date.parse(job.createdAt) < by,
  );
}

/** Options may have lines of their own on one of both: only the service knows the place of each. */
function listsSameDishes(
  { lines }: KitchenTicketModel,
  round: readonly PrintedOrder['items'][number][],
): boolean {
  const ordered = countByName(round.map((item) => ({ ...item, name: itemName(item) })));
  const options = round.flatMap((item) => item.options.map(optionName));
  const isOption = (name: string) =>
    options.some((option) => name === option || name.startsWith(`${option} · `));
  const listed = countByName(lines.filter(({ name }) => ordered.has(name) || !isOption(name)));
  return (
    listed.size === ordered.size &&
    [...ordered].every(([name, quantity]) => listed.get(name) === quantity)
  );
}

function countByName(lines: readonly { name: string; quantity: number }[]) {
  const counts = new Map<string, number>();
  for (const { name, quantity } of lines) counts.set(name, (counts.get(name) ?? 0) + quantity);
  return counts;
}
