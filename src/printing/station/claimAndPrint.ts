import { withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { OrderedItem } from '../documents/stillOrdered';
import type { Claim } from '../print-jobs/claimJob';
import { isKitchenJobType } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { isUnreported } from '../print-jobs/reportPaper';
import { printFailureText } from '../printFailureText';
import { LOOK_FIRST, mayBeOnPaper } from '../transport/mayBeOnPaper';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { asOrderStands, hasWaitedADay } from './asOrderStands';
import { blankTickets } from './blankTickets';
import type { DrainServices } from './DrainServices';
import { dishesOut } from './dishesOut';
import { kitchenEchoes } from './kitchenEchoes';
import { missedPrinters } from './missedPrinters';
import { readOrderEarly } from './readOrderEarly';
import { nextBackoffMs, shouldRetryPrint } from './retryPolicy';
import { stumbles } from './stumbles';
import { unheardClaims } from './unheardClaims';
import { withItems } from './withItems';

export type JobOutcome = 'printed' | 'failed' | 'skipped';

const CLAIM_MS = 6000;
const SECOND_CLAIM_MS = 3000;

const UNHEARD: Readonly<Record<Exclude<Claim, 'ours'>, string | null>> = {
  // Another station was faster.
  taken: null,
  unanswered: 'El servicio no respondió. Sale en unos segundos.',
  refused: 'Quien inició sesión no puede tomar impresiones. Sale en unos segundos.',
};

/** Jobs that failed here before anything came out. */
const untouched = new Set<string>();

/**
 * Asks for one job after the other, for one drain. Once the service is silent, the others are not asked for: the
 * kitchen would wait for each of them. Answers also since when it has waited.
 */
export function claimInTurn(claim: DrainServices['claim']) {
  let silentSince: number | null = null;
  return async (jobId: string): Promise<{ claim: Claim; askedAt: number }> => {
    if (silentSince !== null) return { claim: 'unanswered', askedAt: silentSince };
    const askedAt = steadyNow();
    const milliseconds = unheardClaims.isOverdue(jobId) ? SECOND_CLAIM_MS : CLAIM_MS;
    try {
      return { claim: await withinLimit(claim(jobId), { milliseconds }), askedAt };
    } catch {
      silentSince = askedAt;
      return { claim: 'unanswered', askedAt };
    }
  };
}

/** Never rejects: one bad job must not stop those behind it. */
export async function claimAndPrint(
  job: PrintJob,
  printer: ThermalPrinter,
  given: DrainServices,
  claimNext: ReturnType<typeof claimInTurn>,
): Promise<JobOutcome> {
  const { id: jobId, type: jobType } = job;
  const services = readOrderEarly(job, given);
  const { claim, askedAt } = await claimNext(jobId);
  if (claim === 'ours') {
    unheardClaims.forget(jobId);
    services.onEvent?.({ type: 'claimed', jobId, jobType });
    if (!isUnreported(jobId)) return printJob(job, printer, services);
    await services.sealPrinted(jobId);
    return 'skipped';
  }
  if (isUnreported(jobId)) return 'skipped';
  if (unheardClaims.isOverdue(jobId)) return printUnclaimed(job, printer, services);
  unheardClaims.note(job, claim, askedAt);
  const error = UNHEARD[claim];
  if (error) services.onEvent?.({ type: 'claim-failed', jobId, jobType, error });
  return 'skipped';
}

/** A paper too many is better than a dish that nobody cooks. */
export function printUnclaimed(job: PrintJob, printer: ThermalPrinter, services: DrainServices) {
  unheardClaims.forget(job.id);
  return printJob(job, printer, readOrderEarly(job, services), { mayBeRepeated: true });
}

/** Nobody else prints it any more, so the service hears in any case what became of it. */
const printJob = (
  job: PrintJob,
  printer: ThermalPrinter,
  services: DrainServices,
  { mayBeRepeated = false } = {},
): Promise<JobOutcome> =>
  bringOut(job, printer, services, mayBeRepeated).catch(() =>
    fail(job, `No se pudo terminar de imprimir. ${LOOK_FIRST}`, services),
  );

async function bringOut(
  queued: PrintJob,
  printer: ThermalPrinter,
  services: DrainServices,
  mayBeRepeated: boolean,
): Promise<JobOutcome> {
  const { id: jobId, type: jobType } = queued;
  const isOut = (item: OrderedItem) => dishesOut.has(item, printer);
  // What can't be read of its order costs what that would have told.
  const job = await withItems(queued, services, isOut).catch(() => queued);
  const known = { isUnclaimed: mayBeRepeated, isOrderKnown: job !== queued };
  const print = job && (await preparePrint(job, printer, services, known));
  if (!print) {
    await services.discard(jobId);
    return 'skipped';
  }
  const error = kitchenEchoes.has(queued)
    ? null
    : await printPatiently(job, { printer, print }, services);
  if (error === null) {
    kitchenEchoes.note(queued);
    dishesOut.note(job, printer);
    await services.sealPrinted(jobId);
    services.onEvent?.({ type: 'printed', jobId, jobType });
    return 'printed';
  }
  return fail(queued, error, services);
}

async function fail(
  { id: jobId, type: jobType }: PrintJob,
  error: string,
  { sealFailed, onEvent }: DrainServices,
): Promise<'failed'> {
  await sealFailed(jobId, error);
  onEvent?.({ type: 'failed', jobId, jobType, error });
  return 'failed';
}

/** Null for what nobody needs any more. */
async function preparePrint(
  job: PrintJob,
  printer: ThermalPrinter,
  { printKitchen, printReceipt, printTest, readOrder, isOnPaperHere }: DrainServices,
  { isUnclaimed, isOrderKnown }: { isUnclaimed: boolean; isOrderKnown: boolean },
): Promise<(() => Promise<void>) | null> {
  if (!isKitchenJobType(job.type)) {
    if (hasWaitedADay(job)) return null;
    if (job.type === 'TEST') return () => printTest(printer);
    return () => printReceipt(job.payloadJson as ReceiptModel, printer);
  }
  const queued = job.payloadJson as KitchenTicketModel;
  const ticket = await asOrderStands(job, readOrder).catch(() => queued);
  if (!ticket) return null;
  const mayBeRepeated =
    isUnclaimed ||
    stumbles.hasWaitedThrough(job) ||
    mayHaveComeOut(job, ticket) ||
    (!ticket.isCopy && dishesOut.lists(job, printer)) ||
    // The service may not show its queue at the moment in which somebody prints the same here.
    (!ticket.isCopy && (await isOnPaperHere?.(job, isOrderKnown).catch(() => true)) === true);
  return () => printKitchen({ ...ticket, ...(mayBeRepeated && { mayBeRepeated }) }, printer);
}

const mayHaveComeOut = ({ id, type, attempts }: PrintJob, { isCopy }: KitchenTicketModel) =>
  (attempts > 0 && !untouched.has(id)) || (type === 'REIMPRESION_COMANDA' && !isCopy);

/**
 * Null, or why the last attempt failed. Only a printer that wasn't reached is tried again: where the link broke off,
 * the dishes may be on paper, and each further attempt would put them there once more.
 */
async function printPatiently(
  job: PrintJob,
  { printer, print }: { printer: ThermalPrinter; print: () => Promise<void> },
  { sleep, rand }: DrainServices,
): Promise<string | null> {
  for (let attempt = 0; ; attempt++) {
    try {
      await print();
      return null;
    } catch (error) {
      const reason = printFailureText(error);
      if (mayBeOnPaper(error)) {
        untouched.delete(job.id);
        dishesOut.note(job, printer);
        return `${reason.replace(/\.$/, '')}. ${LOOK_FIRST}`;
      }
      if (!shouldRetryPrint(attempt, job)) {
        missedPrinters.note(printer);
        blankTickets.note(job);
        if (job.attempts === 0) untouched.add(job.id);
        return reason;
      }
      await sleep(nextBackoffMs(attempt, undefined, rand));
    }
  }
}
