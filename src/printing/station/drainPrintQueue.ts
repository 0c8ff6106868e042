import { withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import { mayPassLater } from '@/core/errors/failedWrite';
import { onClearUser } from '@/core/session/clearUserHooks';
import { ownTickets } from '../kitchen-tickets/ownTickets';
import { isKitchenJobType, isPrintableJob } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { printFailureText } from '../printFailureText';
import { type PrintStep, printSequence } from '../printSequence';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { hasWaited, hasWaitedADay } from './asOrderStands';
import { blankTickets } from './blankTickets';
import { claimAndPrint, claimInTurn, type JobOutcome, printUnclaimed } from './claimAndPrint';
import type { DrainServices } from './DrainServices';
import type { DrainTarget } from './drainTargets';
import { missedPrinters } from './missedPrinters';
import { stumbles } from './stumbles';
import { unheardClaims } from './unheardClaims';

/** Per printer. The rest waits for the next drain, so that no printer keeps the others waiting. */
const JOBS_PER_TICK = 10;
/** For reading on after a short first look: what no station prints may pile up for months. */
const LONG_PAGE = 100;
/** While a job waits for word of its claim, a silent service must not keep it waiting as well. */
const SHORT_LIST_MS = 3000;
/** The cook waits. */
const UNSEEN_MS = 9000;
/** The others wait meanwhile, and it has another try. */
const PUT_BACK_MS = 6000;

type DrainCounts = {
  claimed: number;
  printed: number;
  failed: number;
  skipped: number;
  /** For the next drain. */
  left: number;
};

type Step = PrintStep & Dated & { isForKitchen: boolean; isMissed: boolean; isOld: boolean };

/** Prints what waits for the printers of this device. */
export async function drainPrintQueue(
  targets: readonly DrainTarget[],
  given: DrainServices,
): Promise<DrainCounts> {
  const counts: DrainCounts = { claimed: 0, printed: 0, failed: 0, skipped: 0, left: 0 };
  // The next cook doesn't wait until the service has heard of the last paper.
  const reports: Promise<unknown>[] = [];
  const sealPrinted = async (jobId: string) => void reports.push(given.sealPrinted(jobId));
  const services = { ...given, sealPrinted };
  let isPaperOut = false;
  const stepFor = (
    job: PrintJob,
    target: DrainTarget,
    print: (job: PrintJob) => Promise<JobOutcome>,
  ): Step => ({
    printerId: target.printer.deviceId,
    hasAutoCutter: target.printer.hasAutoCutter,
    isForKitchen: isKitchenJobType(job.type),
    isMissed: missedPrinters.has(target.printer),
    isOld: hasWaitedADay(job),
    createdAt: job.createdAt,
    print: async () => {
      const mayPrint = services.mayPrintOn?.(target) ?? true;
      const outcome = mayPrint ? await print(job) : 'skipped';
      isPaperOut = outcome !== 'skipped';
      if (isPaperOut) counts.claimed++;
      counts[outcome]++;
    },
  });
  const sleep = async (pause: number) => isPaperOut && services.sleep(pause);
  // Cooks wait for what they have to make, and everybody waits for them, whoever came first the longest. Nobody waits
  // for a printer that is off.
  const printAll = (steps: Step[]) =>
    printSequence(
      steps.sort(
        (a, b) =>
          Number(a.isMissed) - Number(b.isMissed) ||
          Number(a.isOld) - Number(b.isOld) ||
          Number(b.isForKitchen) - Number(a.isForKitchen) ||
          olderFirst(a, b),
      ),
      { sleep },
    );

  const unheard: Step[] = [];
  for (const target of targets) {
    const jobs = await unheardClaims.takeUp(target.printerId, services.listClaimed);
    const print = (job: PrintJob) => printUnclaimed(job, target.printer, services);
    unheard.push(...jobs.map((job) => stepFor(job, target, print)));
  }
  await printAll(unheard);

  const steps: Step[] = [];
  const claimNext = claimInTurn(services.claim);
  const isThere = missedPrinters.findAgain(services.reach);
  for (const target of targets) {
    const { jobs, skipped, left } = await findPrintableJobs(target.printerId, services);
    counts.skipped += skipped;
    counts.left += left;
    const print = async (job: PrintJob) =>
      (await isSeenTo(job, target.printer, services)) || !(await isThere(target.printer))
        ? 'skipped'
        : claimAndPrint(job, target.printer, services, claimNext);
    const printBlank = async (job: PrintJob) => {
      if (!(await isThere(target.printer))) return 'skipped';
      const puttingBack = withinLimit(services.putBack(job), { milliseconds: PUT_BACK_MS });
      const isBack = await puttingBack.catch((error) => (mayPassLater(error) ? null : false));
      // Printers are often back before the network is.
      if (isBack !== null) blankTickets.endTurn(job);
      return isBack ? claimAndPrint(job, target.printer, asLate(services), claimNext) : 'skipped';
    };
    steps.push(
      ...jobs.map((job) => stepFor(job, target, print)),
      ...blankTickets.at(target.printerId).map((job) => stepFor(job, target, printBlank)),
    );
  }
  await printAll(steps);
  await Promise.all(reports);
  return counts;
}

/** Whoever has waited for a paper may have had it printed elsewhere. */
const asLate = ({ isOnPaperHere, ...services }: DrainServices): DrainServices => ({
  ...services,
  isOnPaperHere: async (job, isOrderKnown) =>
    hasWaited(job) || (await isOnPaperHere?.(job, isOrderKnown)) === true,
});

/** Since when this device can't tell whether it has seen to a job. */
const unseenSince = new Map<string, number>();
onClearUser(() => unseenSince.clear());

/** One paper that nobody can look into keeps no other waiting. It comes out all the same after a while. */
async function isSeenTo(job: PrintJob, printer: ThermalPrinter, services: DrainServices) {
  const since = unseenSince.get(job.id) ?? steadyNow();
  unseenSince.delete(job.id);
  try {
    return await services.isSeenTo?.(job, printer);
  } catch {
    if (steadyNow() - since >= UNSEEN_MS) return false;
    unseenSince.set(job.id, since);
    return true;
  }
}

function leaveToTill(job: PrintJob): boolean {
  const isComing = isKitchenJobType(job.type) && ownTickets.isComing(job);
  if (isComing) ownTickets.noteLeft(job);
  return isComing;
}

/**
 * Reads all that waits: what has done so for longest may be on the last page. What no station prints stays in the queue
 * as well, and would fill the first one for good.
 */
async function findPrintableJobs(printerId: string, { listPending, onEvent }: DrainServices) {
  const jobs = new Map<string, PrintJob>();
  const old = new Map<string, PrintJob>();
  const skipped = new Set<string>();
  try {
    for (let page = 0; ; page++) {
      const limit = page === 0 ? JOBS_PER_TICK : LONG_PAGE;
      const listing = listPending(printerId, limit, Math.max(page, 1));
      const listed = await (unheardClaims.nextDueAt() === null
        ? listing
        : withinLimit(listing, { milliseconds: SHORT_LIST_MS }));
      stumbles.noteAnswer(printerId);
      const known = jobs.size + old.size + skipped.size;
      for (const job of listed) {
        if (!isPrintableJob(job) || leaveToTill(job)) skipped.add(job.id);
        else (hasWaitedADay(job) ? old : jobs).set(job.id, job);
      }
      const hasNews = jobs.size + old.size + skipped.size > known;
      // The service may give fewer at a time than a long page has.
      if ((page === 0 && listed.length < limit) || !hasNews) break;
    }
  } catch (error) {
    stumbles.note(printerId, error);
    onEvent?.({ type: 'list-failed', printerId, error: printFailureText(error) });
  }
  const turn = [jobs, old].flatMap((some) => inTurn(some.values()).slice(0, JOBS_PER_TICK));
  return { jobs: turn, skipped: skipped.size, left: jobs.size + old.size - turn.length };
}

/** What cooks wait for leads, and of that the oldest. */
const inTurn = (jobs: Iterable<PrintJob>) =>
  [...jobs].sort(
    (a, b) =>
      Number(isKitchenJobType(b.type)) - Number(isKitchenJobType(a.type)) || olderFirst(a, b),
  );

type Dated = Pick<PrintJob, 'createdAt'>;

const olderFirst = (a: Dated, b: Dated) => Date.parse(a.createdAt) - Date.parse(b.createdAt) || 0;
