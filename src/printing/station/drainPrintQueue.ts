import { httpStatusOf, isUnanswered } from '@/core/errors/httpStatus';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { ThermalPrinter } from '../paired-printers/ThermalPrinter';
import { isKitchenJobType, isPrintableJob } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { printFailureText } from '../printFailureText';
import { type PrintStep, printSequence } from '../printSequence';
import { mayBeOnPaper } from '../transport/mayBeOnPaper';
import type { DrainTarget } from './drainTargets';
import { kitchenEchoes } from './kitchenEchoes';
import { nextBackoffMs, shouldRetryPrint } from './retryPolicy';
import { unheardClaims } from './unheardClaims';

/** Per printer. The rest waits for the next drain, so that no printer keeps the others waiting. */
const JOBS_PER_TICK = 10;
/** For reading on after a short first look: what no station prints may pile up for months. */
const LONG_PAGE = 100;

export type DrainEvent =
  | { type: 'claimed' | 'printed'; jobId: string; jobType: string }
  | { type: 'claim-failed' | 'failed'; jobId: string; jobType: string; error: string }
  | { type: 'list-failed'; printerId: string; error: string };

export type DrainServices = {
  listPending: (printerId: string, limit: number, page: number) => Promise<PrintJob[]>;
  /** Those of which nobody has told yet whether they came out. */
  listClaimed: (printerId: string) => Promise<PrintJob[]>;
  /** Rejects when another station holds the job. */
  claim: (jobId: string) => Promise<unknown>;
  sealPrinted: (jobId: string) => Promise<unknown>;
  sealFailed: (jobId: string, message: string) => Promise<unknown>;
  printKitchen: (ticket: KitchenTicketModel, printer: ThermalPrinter) => Promise<void>;
  printReceipt: (receipt: ReceiptModel, printer: ThermalPrinter) => Promise<void>;
  sleep: (milliseconds: number) => Promise<unknown>;
  onEvent?: (event: DrainEvent) => void;
  /** Numbers from 0 to 1. */
  rand?: () => number;
  /** Asked before each job. What may not begin stays in the queue. */
  mayPrintOn?: (target: DrainTarget) => boolean;
};

type DrainCounts = { claimed: number; printed: number; failed: number; skipped: number };

/** Prints what waits for the printers of this device. */
export async function drainPrintQueue(
  targets: readonly DrainTarget[],
  services: DrainServices,
): Promise<DrainCounts> {
  const counts: DrainCounts = { claimed: 0, printed: 0, failed: 0, skipped: 0 };
  const steps: (PrintStep & { isForKitchen: boolean })[] = [];
  let isPaperOut = false;
  for (const target of targets) {
    const { printerId, printer } = target;
    const { jobs, skipped } = await findPrintableJobs(printerId, services);
    counts.skipped += skipped;
    const claimed = await unheardClaims.takeUp(printerId, services.listClaimed).catch(() => []);
    const claim = async (jobId: string) =>
      claimed.some(({ id }) => id === jobId) || services.claim(jobId);
    for (const job of [...claimed, ...jobs]) {
      steps.push({
        printerId: printer.deviceId,
        hasAutoCutter: printer.hasAutoCutter,
        isForKitchen: isKitchenJobType(job.type),
        print: async () => {
          const mayPrint = services.mayPrintOn?.(target) ?? true;
          const outcome = mayPrint
            ? await claimAndPrint(job, printer, { ...services, claim })
            : 'skipped';
          isPaperOut = outcome !== 'skipped';
          if (isPaperOut) counts.claimed++;
          counts[outcome]++;
        },
      });
    }
  }
  const sleep = async (pause: number) => isPaperOut && services.sleep(pause);
  // Cooks wait for what they have to make, and everybody waits for them.
  steps.sort((a, b) => Number(b.isForKitchen) - Number(a.isForKitchen));
  await printSequence(steps, { sleep });
  return counts;
}

/** Reads on past what no station prints: that stays in the queue, and would fill the first page for good. */
async function findPrintableJobs(printerId: string, { listPending, onEvent }: DrainServices) {
  const jobs = new Map<string, PrintJob>();
  const skipped = new Set<string>();
  try {
    for (let page = 0; jobs.size < JOBS_PER_TICK; page++) {
      const limit = page === 0 ? JOBS_PER_TICK : LONG_PAGE;
      const listed = await listPending(printerId, limit, Math.max(page, 1));
      const known = jobs.size + skipped.size;
      for (const job of listed) {
        if (!isPrintableJob(job)) skipped.add(job.id);
        else if (jobs.size < JOBS_PER_TICK) jobs.set(job.id, job);
      }
      const hasNews = jobs.size + skipped.size > known;
      if (listed.length < limit || !hasNews) break;
    }
  } catch (error) {
    onEvent?.({ type: 'list-failed', printerId, error: printFailureText(error) });
  }
  return { jobs: [...jobs.values()], skipped: skipped.size };
}

/** Never rejects: one bad job must not stop those behind it. */
async function claimAndPrint(
  job: PrintJob,
  printer: ThermalPrinter,
  services: DrainServices,
): Promise<'printed' | 'failed' | 'skipped'> {
  const { claim, sealPrinted, sealFailed, onEvent } = services;
  const { id: jobId, type: jobType } = job;
  try {
    await claim(jobId);
  } catch (refusal) {
    unheardClaims.note(job, refusal);
    // Any other refusal means that another station was faster.
    if (isUnanswered(refusal) || httpStatusOf(refusal) === 403) {
      onEvent?.({ type: 'claim-failed', jobId, jobType, error: printFailureText(refusal) });
    }
    return 'skipped';
  }
  onEvent?.({ type: 'claimed', jobId, jobType });
  const error = kitchenEchoes.has(job) ? null : await printPatiently(job, printer, services);
  // What can't be reported stays claimed, and the server shows it to people as unconfirmed.
  if (error === null) {
    kitchenEchoes.note(job);
    await sealPrinted(jobId).catch(() => undefined);
    onEvent?.({ type: 'printed', jobId, jobType });
    return 'printed';
  }
  await sealFailed(jobId, error).catch(() => undefined);
  onEvent?.({ type: 'failed', jobId, jobType, error });
  return 'failed';
}

const IN_DOUBT = 'Puede haber salido: fijate en el papel antes de reimprimir.';

/**
 * Null, or why the last attempt failed. Only a printer that wasn't reached is tried again: one broken link gave
 * the kitchen three times the same dishes.
 */
async function printPatiently(
  job: PrintJob,
  printer: ThermalPrinter,
  { printKitchen, printReceipt, sleep, rand }: DrainServices,
): Promise<string | null> {
  for (let attempt = 0; ; attempt++) {
    try {
      if (isKitchenJobType(job.type)) {
        await printKitchen(job.payloadJson as KitchenTicketModel, printer);
      } else {
        await printReceipt(job.payloadJson as ReceiptModel, printer);
      }
      return null;
    } catch (error) {
      const reason = printFailureText(error);
      if (mayBeOnPaper(error)) return `${reason.replace(/\.$/, '')}. ${IN_DOUBT}`;
      if (!shouldRetryPrint(attempt, job)) return reason;
      await sleep(nextBackoffMs(attempt, undefined, rand));
    }
  }
}
