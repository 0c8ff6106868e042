import { optionName } from '@/domain/orders/optionNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { itemName } from '../documents/printedNames';
import { isKitchenJobType, isKitchenModel } from './jobTypes';
import { newestJobs } from './newestJobs';
import type { PrintJob } from './PrintJob';
import { listPrintJobs } from './printJobsApi';

type Ticket = {
  orderId: string;
  /** What was added to the order. Missing for its first ticket. */
  round?: readonly PrintedOrder['items'][number][];
};

/** Two rounds may list the same. Each has a job of its own. */
const known = new Set<string>();

/** The job in which the service has queued a ticket by itself, or somebody whose answer got lost. */
export function findServersTicket(jobs: readonly PrintJob[], { orderId, round }: Ticket) {
  const isIt = ({ payloadJson: ticket, ...job }: PrintJob) =>
    job.orderId === orderId &&
    !known.has(job.id) &&
    job.status !== 'CANCELLED' &&
    isKitchenJobType(job.type) &&
    isKitchenModel(ticket) &&
    (round ? ticket.roundLabel && listsSameDishes(ticket, round) : !ticket.roundLabel);
  const [job] = jobs.filter(isIt).sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  if (job) known.add(job.id);
  return job ?? null;
}

/** The latest jobs of a printer. */
export const jobsAt = (printerId: string, branchId: string | null) =>
  newestJobs((page) => listPrintJobs({ printerId, limit: 100, page }, { branchId }));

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
