import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { ThermalPrinter } from '../paired-printers/ThermalPrinter';
import { isKitchenJobType, isPrintableJob } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { printFailureText } from '../printFailureText';
import { type PrintStep, printSequence } from '../printSequence';
import type { DrainTarget } from './drainTargets';
import { nextBackoffMs, shouldRetryPrint } from './retryPolicy';

/** Per printer. The rest waits for the next drain, so that no printer keeps the others waiting. */
const JOBS_PER_TICK = 10;

export type DrainEvent =
  | { type: 'claimed' | 'printed'; jobId: string; jobType: string }
  | { type: 'failed'; jobId: string; jobType: string; error: string }
  | { type: 'list-failed'; printerId: string; error: string };

export type DrainServices = {
  listPending: (printerId: string, limit: number, page: number) => Promise<PrintJob[]>;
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
};

type DrainCounts = { claimed: number; printed: number; failed: number; skipped: number };

/** Prints what waits for the printers of this device. */
export async function drainPrintQueue(
  targets: readonly DrainTarget[],
  services: DrainServices,
): Promise<DrainCounts> {
  const counts: DrainCounts = { claimed: 0, printed: 0, failed: 0, skipped: 0 };
  const steps: PrintStep[] = [];
  for (const { printerId, printer } of targets) {
    const { jobs, skipped } = await findPrintableJobs(printerId, services);
    counts.skipped += skipped;
    for (const job of jobs) {
      steps.push({
        printerId: printer.deviceId,
        hasAutoCutter: printer.hasAutoCutter,
        print: async () => {
          const outcome = await claimAndPrint(job, printer, services);
          if (outcome !== 'skipped') counts.claimed++;
          counts[outcome]++;
        },
      });
    }
  }
  await printSequence(steps, services);
  return counts;
}

/** Reads on past what no station prints: that stays in the queue, and would fill the first page for good. */
async function findPrintableJobs(printerId: string, { listPending, onEvent }: DrainServices) {
  const jobs = new Map<string, PrintJob>();
  const skipped = new Set<string>();
  try {
    for (let page = 1; jobs.size < JOBS_PER_TICK; page++) {
      const listed = await listPending(printerId, JOBS_PER_TICK, page);
      const known = jobs.size + skipped.size;
      for (const job of listed) {
        if (!isPrintableJob(job)) skipped.add(job.id);
        else if (jobs.size < JOBS_PER_TICK) jobs.set(job.id, job);
      }
      const hasNews = jobs.size + skipped.size > known;
      if (listed.length < JOBS_PER_TICK || !hasNews) break;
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
  } catch {
    return 'skipped';
  }
  onEvent?.({ type: 'claimed', jobId, jobType });
  const error = await printPatiently(job, printer, services);
  // What can't be reported stays claimed, and the server shows it to people as unconfirmed.
  if (error === null) {
    await sealPrinted(jobId).catch(() => undefined);
    onEvent?.({ type: 'printed', jobId, jobType });
    return 'printed';
  }
  await sealFailed(jobId, error).catch(() => undefined);
  onEvent?.({ type: 'failed', jobId, jobType, error });
  return 'failed';
}

/** Null, or why the last attempt failed. */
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
      if (!shouldRetryPrint(attempt, job)) return printFailureText(error);
      await sleep(nextBackoffMs(attempt, undefined, rand));
    }
  }
}
