import { plainText } from '@/core/text/plainText';
import { partName } from '@/domain/orders/comboParts';
import { optionName } from '@/domain/orders/optionNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { isOut, type KitchenTicketLine } from '../documents/formatKitchenTicket';
import { itemName } from '../documents/printedNames';
import { isKitchenJobType, isKitchenModel, isOfDevice } from './jobTypes';
import type { PrintJob } from './PrintJob';
import { newestPrintJobs } from './printJobsApi';

type Dish = PrintedOrder['items'][number] & { id: string };

/** What the service puts on paper by itself, on one paper or on one for each printer. */
export type ServersTicket = {
  /** Of the ticket here. */
  id: string;
  orderId: string;
  dishes: readonly Dish[];
  /** They were added to the order. */
  isRound: boolean;
  /** For all of an order, of which its guests may have given some back since. */
  mayListOthers?: boolean;
  /** When the service had them, by its own clock. Their papers aren't older. */
  bookedAt?: number;
  /** For what was added to an order: an earlier paper that lists the same is one of dishes that were there before. */
  notBefore?: number;
  /**
   * For what came out here before the service had answered: when an earlier try had arrived, or never did. A later job
   * says in its lines that they are on paper, or is another round of the same.
   */
  arrivedBy?: number;
};

export type FoundPaper = {
  job: PrintJob;
  /** The ids of those that it lists. */
  dishes: readonly string[];
  /** It lists more than these. */
  hasOthers: boolean;
};

/** The service does all that belongs to one step of an order within this. */
export const STEP_MS = 1000;

/** Jobs that stand for a ticket. Two rounds may list the same, and each has a job of its own. */
const found = new Map<string, string>();

export const noteServersTicket = (jobId: string, ticketId: string) =>
  void found.set(jobId, ticketId);

/** The parts of a ticket have ids that begin with its own. */
const isOfTicket = (id: string, other: string) =>
  `${id}/`.startsWith(`${other}/`) || `${other}/`.startsWith(`${id}/`);

/**
 * The jobs in which the service has queued a ticket by itself, no two of which list the same dish. They are known by
 * their order, their dishes and quantities: services write names in capitals, and may not tell a round from an order.
 */
export function findServersPapers(jobs: readonly PrintJob[], wanted: ServersTicket): FoundPaper[] {
  const { isRound, bookedAt = isRound ? Number.MAX_SAFE_INTEGER : 0 } = wanted;
  const distance = ({ job }: FoundPaper) => Math.abs(Date.parse(job.createdAt) - bookedAt);
  const all = jobs
    .filter((job) => isOfTicket(found.get(job.id) ?? wanted.id, wanted.id))
    .map((job) => ({ job, ...dishesOn(job, wanted) }));
  const isCertain = (id: string) =>
    all.some((paper) => paper.dishes.includes(id) && !paper.perhaps.includes(id));
  const papers = all
    .map(({ perhaps, ...paper }) => ({
      ...paper,
      dishes: paper.dishes.filter((id) => !perhaps.includes(id) || !isCertain(id)),
    }))
    .sort((a, b) => b.dishes.length - a.dishes.length || distance(a) - distance(b));
  const known = new Set<string>();
  return papers.filter(({ dishes }) => {
    const isNew = dishes.length > 0 && !dishes.some((id) => known.has(id));
    for (const id of isNew ? dishes : []) known.add(id);
    return isNew;
  });
}

export const listsAll = (papers: readonly FoundPaper[], { dishes }: ServersTicket): boolean =>
  dishes.every(({ id }) => papers.some((paper) => paper.dishes.includes(id)));

/** `perhaps`: what it names may be an option of another dish that is called like these. */
type Listed = Omit<FoundPaper, 'job'> & { perhaps: readonly string[] };

const NONE: Listed = { dishes: [], hasOthers: false, perhaps: [] };

function dishesOn(job: PrintJob, wanted: ServersTicket): Listed {
  const { orderId, dishes, bookedAt, notBefore = 0, arrivedBy = Number.POSITIVE_INFINITY } = wanted;
  const { payloadJson: ticket } = job;
  if (!isTicketOf(orderId, job) || !isKitchenModel(ticket) || isOfDevice(job)) return NONE;
  const createdAt = Date.parse(job.createdAt);
  if (createdAt < (bookedAt === undefined ? notBefore : bookedAt - STEP_MS)) return NONE;
  if (createdAt > arrivedBy && !ticket.lines.some(isOut)) return NONE;
  const ordered = countByName(dishes.map((dish) => ({ ...dish, name: itemName(dish) })));
  const listed = countByName(ticket.lines);
  if (ticket.roundLabel && !wanted.isRound) return NONE;
  const hasOthers = !listsOnly(listed, ordered, dishes);
  if (hasOthers && !wanted.mayListOthers) return NONE;
  const known = dishes.filter((dish) => listed.has(nameOnPaper(itemName(dish))));
  return {
    dishes: known.map(({ id }) => id),
    hasOthers,
    perhaps: calledLikeOptions(known, ticket.lines).map(({ id }) => id),
  };
}

/** Dishes whose line may be an option of another one: so many of that were ordered, and none stands under its dish. */
function calledLikeOptions(
  dishes: readonly Dish[],
  lines: readonly KitchenTicketLine[],
): readonly Dish[] {
  const listed = countByName(lines);
  const underDishes = lines.flatMap(({ options = [] }) => options.map(nameOnPaper));
  const ordered = countByName(
    dishes.flatMap(({ options, quantity }) =>
      options.map((option) => ({
        name: optionName(option),
        quantity: option.quantity * quantity,
      })),
    ),
  );
  return dishes.filter((dish) => {
    const name = nameOnPaper(itemName(dish));
    const isToldThere = underDishes.some((text) => text.includes(name));
    return listed.get(name) === ordered.get(name) && !isToldThere;
  });
}

const isTicketOf = (orderId: string, job: PrintJob) =>
  job.orderId === orderId && isKitchenJobType(job.type) && job.status !== 'CANCELLED';

/** Options may have lines of their own on one of both: only the service knows the place of each. */
function listsOnly(
  listed: ReadonlyMap<string, number>,
  ordered: ReadonlyMap<string, number>,
  dishes: readonly Dish[],
): boolean {
  const isChoiceOf = (some: readonly Dish[], name: string) =>
    some
      .flatMap(({ options, components }) => [
        ...options.map(optionName),
        ...(components ?? []).map(partName),
      ])
      .map(nameOnPaper)
      .some((choice) => name === choice || name.startsWith(`${choice} · `));
  const here = dishes.filter((dish) => listed.has(nameOnPaper(itemName(dish))));
  return [...listed].every(([name, quantity]) => {
    const count = ordered.get(name);
    if (count === undefined) return isChoiceOf(dishes, name);
    // A dish may be called like an option of another one, which then stands beside it.
    return quantity === count || (quantity > count && isChoiceOf(here, name));
  });
}

/** The same for services that write it in capitals, without accents, or with other blanks. */
export const nameOnPaper = (name: string) => plainText(name).replace(/\s+/g, ' ');

export function countByName(lines: readonly { name: string; quantity: number }[]) {
  const counts = new Map<string, number>();
  for (const { name, quantity } of lines) {
    counts.set(nameOnPaper(name), (counts.get(nameOnPaper(name)) ?? 0) + quantity);
  }
  return counts;
}

/** A later round says nothing about the first ticket. */
const isRound = ({ payloadJson: ticket }: PrintJob) =>
  isKitchenModel(ticket) && Boolean(ticket.roundLabel);

/** Whether a job may be the first ticket of an order, by whomever, and stands for no other. */
export const isFirstTicket = (job: PrintJob, orderId: string): boolean =>
  isTicketOf(orderId, job) && !isRound(job) && !found.has(job.id);

type Known = {
  branchId: string | null;
  /** Until when it was queued. */
  by?: number;
  /** Some of what it has to list, as far as anybody knows. */
  dishes?: PrintedOrder['items'];
};

/** Whether the kitchen gets the first ticket of an order already, or got it, through any of its printers. */
export async function hasKitchenJob(
  orderId: string,
  { branchId, by = Number.POSITIVE_INFINITY, dishes = [] }: Known,
): Promise<boolean> {
  const names = dishes.map((dish) => nameOnPaper(itemName(dish)));
  const isListed = ({ payloadJson: ticket }: PrintJob) =>
    names.length === 0 ||
    (isKitchenModel(ticket) && ticket.lines.some(({ name }) => names.includes(nameOnPaper(name))));
  const jobs = await newestPrintJobs({}, { branchId });
  return jobs.some(
    (job) =>
      isTicketOf(orderId, job) && !isRound(job) && isListed(job) && Date.parse(job.createdAt) < by,
  );
}
