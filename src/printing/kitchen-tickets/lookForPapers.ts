import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { serviceNow } from '@/core/dates/serviceClock';
import { mayPassLater } from '@/core/errors/failedWrite';
import { stillToCook } from '@/domain/orders/dishesLeft';
import { orderQuery } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { failWithoutPrinter } from '../print-jobs/failWithoutPrinter';
import { isKitchenJobType } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs } from '../print-jobs/printJobsApi';
import { isUnreported } from '../print-jobs/reportPaper';
import { STEP_MS } from '../print-jobs/serversTicket';
import { PRINTERS_FRESH_MS } from '../server-printers/printerQueries';
import { type PaperOfDish, papersOfDishes } from './papersOfDishes';
import { additionPrintsByItself, printsByItself } from './printsByItself';
import { isWaiting, type TicketRecord } from './TicketRecord';
import { atTicket, ticketsOfOrder } from './ticketRecords';

const LOOK_MS = 5000;

type PaperOf = (dish: { id: string }) => Exclude<PaperOfDish, 'unknown'>;

export type FoundPapers = {
  order: PosOrder;
  /** Nobody could read it now: it is as a screen has shown it. */
  isOld: boolean;
  paperOf: PaperOf;
  /** `paperOf` once these jobs are taken out of the queue. */
  paperWithout: (taken: readonly PrintJob[]) => PaperOf;
  /** What this device has on record of it. */
  tickets: readonly TicketRecord[];
  jobs: readonly PrintJob[];
};

/**
 * Is a dish on paper already? Whoever wants a paper of an order asks here: this device's own record, the service's
 * queue, and what is still on its way. It only reads.
 */
export async function lookForPapers(
  orderId: string,
  branchId: string | null,
): Promise<FoundPapers> {
  const tickets = await ticketsAtRest(orderId);
  const reading = readOrder(orderId, branchId);
  const [{ order, isOld }, settings, { registered }, read] = await Promise.all([
    reading,
    settingsAt(branchId),
    readHouse(branchId),
    readJobs(branchId, async (jobs) => reachesBackTo((await reading).order.createdAt, jobs)),
  ]);
  const jobs = (read?.list ?? [])
    .filter((job) => job.orderId === orderId && isKitchenJobType(job.type))
    .map((job) => (isOlderThanPrinters(job) ? failWithoutPrinter(job, registered) : job));
  const { status, channel, createdAt } = order;
  const kind = status === 'AWAITING_PICKUP' ? 'encargo' : 'cuenta';
  const isUnsure = read === null || !reachesBackTo(createdAt, read) || settings === undefined;
  const addedAfter = Date.parse(createdAt) + STEP_MS;
  const added = order.items.filter((dish) => Date.parse(dish.createdAt) > addedAfter);
  // Other devices print without a word to anybody.
  const mayBeOut = (id: string) =>
    isUnsure ||
    (!waitsForReview(order, settings) &&
      (printsByItself(kind, channel, settings) ||
        (added.some((dish) => dish.id === id) && additionPrintsByItself(status, settings))));
  function paperWithout(taken: readonly PrintJob[]): PaperOf {
    const ownNewsOf = (job: PrintJob) =>
      isUnreported(job.id) ? 'out' : taken.includes(job) ? 'missing' : undefined;
    const known = papersOfDishes(order, { tickets, jobs, ownNewsOf, now: serviceNow() });
    return ({ id }) => {
      const paper = known.get(id) ?? 'unknown';
      return paper === 'unknown' ? (mayBeOut(id) ? 'perhaps' : 'missing') : paper;
    };
  }
  return { order, isOld, tickets, jobs, paperOf: paperWithout([]), paperWithout };
}

/** What this device knows of the printers may lack one that was added since. */
const isOlderThanPrinters = ({ createdAt }: PrintJob) =>
  serviceNow() - Date.parse(createdAt) > PRINTERS_FRESH_MS;

async function readOrder(orderId: string, branchId: string | null) {
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const reading = fetchOrderById(orderId, undefined, headers);
  try {
    const order = await withinLimit(reading, { milliseconds: LOOK_MS });
    return { order: stillToCook(order), isOld: false };
  } catch (error) {
    const order = queryClient.getQueryData(orderQuery(orderId).queryKey);
    if (order && mayPassLater(error)) return { order: stillToCook(order), isOld: true };
    throw error;
  }
}

/** The newest jobs of a queue, and whether it has no others. */
type ReadJobs = { list: readonly PrintJob[]; isWhole: boolean };

/** Null where none could be read in time. */
async function readJobs(
  branchId: string | null,
  isEnough: (jobs: ReadJobs) => Promise<boolean>,
): Promise<ReadJobs | null> {
  let read: ReadJobs | null = null;
  const reading = newestPrintJobs(
    {},
    {
      branchId,
      isEnough(jobs, isWhole) {
        read = { list: [...jobs], isWhole };
        return isEnough(read);
      },
    },
  );
  return withinLimit(reading, { milliseconds: LOOK_MS }).then(
    () => read,
    () => read,
  );
}

const reachesBackTo = (since: string, { list, isWhole }: ReadJobs): boolean =>
  isWhole || list.some(({ createdAt }) => createdAt <= since);

/** Whoever is bringing one of them knows in a moment whether it came out. */
async function ticketsAtRest(orderId: string): Promise<TicketRecord[]> {
  const known = new Set<string>();
  for (;;) {
    const tickets = await ticketsOfOrder(orderId);
    const atWork = tickets.filter(
      (ticket) =>
        !known.has(ticket.id) && (isWaiting(ticket.state) || ticket.state.is === 'printing'),
    );
    if (atWork.length === 0) return tickets;
    for (const { id } of atWork) known.add(id);
    await Promise.all(atWork.map(({ id }) => atTicket(id, async () => undefined)));
  }
}
