/*
 * Gives a drain its hands: reading the queue, telling whose a paper is, claiming, printing and
 * reporting. Every request for a job is bound to the branch passed in, not to the one active
 * later. The time limiter is shared by all looks made through one such object, so a slow answer
 * for one paper shortens the wait for the next, and each drain needs an object of its own. What
 * happens goes to the listener status as events.
 */
import { BRANCH_HEADER } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { madeFromScreens } from '@/domain/kitchen/screens/madeFromScreens';
import { stillToCook } from '@/domain/orders/dishesLeft';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import type { ReceiptModel } from '../documents/formatReceipt';
import { claimJob } from '../print-jobs/claimJob';
import { jobTypeLabel } from '../print-jobs/jobTypes';
import { listPrintJobs, newestPrintJobs, retryPrintJob } from '../print-jobs/printJobsApi';
import {
  noteClaimed,
  reportLeftPapers,
  reportPaper,
  reportUnneeded,
} from '../print-jobs/reportPaper';
import { buildTestTicket } from '../tickets/buildTestTicket';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { encodeReceipt } from '../tickets/encodeReceipt';
import { failEarly } from '../transport/mayBeOnPaper';
import { PrintTransportError } from '../transport/PrintTransportError';
import { pause } from '../transport/pause';
import { sendToPrinter } from '../transport/sendToPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { getThermalTransport } from '../transport/transportRegistry';
import type { DrainEvent, DrainServices } from './DrainServices';
import { divideWebOrder } from './divideWebOrder';
import { isForOthers } from './isForOthers';
import { isOnPaperHere, isOutHere } from './isOutHere';
import { recordListenerError, recordListenerPrinted } from './listenerStatus';
import { lookInTurn } from './lookInTurn';
import { sellersTurn } from './sellersTurn';

/** A drain belongs to the branch in which it began, also when somebody changes to another one. */
export const stationServices = (branchId: string | null, inTime = lookInTurn()): DrainServices => ({
  inTime,
  async listPending(printerId, limit, page) {
    const filters = { status: 'PENDING', printerId, limit, page } as const;
    return (await listPrintJobs(filters, { branchId })).items;
  },
  // Those whose end nobody ever reported pile up for months.
  listClaimed: (printerId) => newestPrintJobs({ status: 'SENT', printerId }, { branchId }),
  // True means that this station leaves the paper alone for now: it is out here already, it was
  // divided, or whoever sold it still has time to take it.
  async isSeenTo(job, printer) {
    if (await isOutHere(job, branchId)) return true;
    // The time that this one look takes is the measure of the line. At 900 ms a seller gets 1500 +
    // 5 * 900 = 6000 ms, at 200 ms the minimum of 3000.
    const askedAt = steadyNow();
    const { is, kind, isPaidFirst = false } = await isForOthers(job, branchId, inTime);
    const answerMs = steadyNow() - askedAt;
    const isMixed = is === 'certainly';
    // A function, because the first call of isOn starts the turn: the clock runs only if
    // divideWebOrder asks. With null as the kind, earlier turns in vain don't shorten this one.
    const isLeftToTill = () => isPaidFirst && sellersTurn.isOn(job.id, null, answerMs);
    const paper = { branchId, isMixed, isLeftToTill, inTime };
    const isDivided = await divideWebOrder(job, printer, paper);
    const mayBeDivided = isMixed || is === 'perhaps';
    // Guests would wait longer for a drink than it takes to carry it over from the other bar.
    const lineMs = kind === null ? 0 : answerMs;
    // The order matters, as isOn starts or counts a turn: it isn't asked about a paper that was
    // divided or can't be.
    return isDivided || (mayBeDivided && sellersTurn.isOn(job.id, kind, lineMs));
  },
  isOnPaperHere,
  // Only a claim of ours is noted, since the end of any other isn't for this station to report.
  async claim(jobId) {
    const claim = await claimJob(jobId, branchId);
    if (claim === 'ours') noteClaimed(jobId, branchId);
    return claim;
  },
  // Names the branch of the drain in the header, as the active one may have changed since.
  // `ordered` has all dishes, `items` those still to cook, and the screens are asked only when
  // readMade is called.
  async readOrder(orderId) {
    const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
    const order = await fetchOrderById(orderId, undefined, headers);
    const { status, tableId, items } = stillToCook(order);
    const tableLabel = await readTableCode(queryClient, tableId);
    return {
      status,
      ordered: order.items,
      items,
      tableLabel,
      readMade: () => madeFromScreens(order),
    };
  },
  discard: (jobId) => reportUnneeded(jobId, branchId),
  sealPrinted: (jobId) => reportPaper(jobId, branchId),
  sealFailed: (jobId, message) => reportPaper(jobId, branchId, message),
  // False, with nothing sent again, where the job isn't among the newest failed ones of its
  // printer. The left reports go first, or a failure known only here would be missing from that
  // list.
  async putBack({ id, printerId }) {
    // The service may not have heard of its failure.
    await reportLeftPapers();
    const failed = await newestPrintJobs({ status: 'FAILED', printerId }, { branchId });
    if (!failed.some((job) => job.id === id)) return false;
    await retryPrintJob(id, { branchId });
    return true;
  },
  reach: async (printer) => (await getThermalTransport())?.connect(printer),
  // The encoding is handed over as a function, so that print() catches what an incomplete ticket
  // throws.
  printKitchen: (ticket, printer) => print(printer, () => encodeKitchen(ticket, printer.cols)),
  printReceipt: (receipt, printer) =>
    print(printer, () => encodeReceipt(withHead(receipt), printer.cols)),
  printTest: (printer) => print(printer, () => buildTestTicket(printer.cols)),
  sleep: pause,
  onEvent: showEvent,
});

/** Other senders may leave out what every receipt of ours has. */
const withHead = (receipt: ReceiptModel): ReceiptModel => ({
  ...receipt,
  businessName: receipt.businessName || 'Comprobante',
  payments: receipt.payments ?? [],
});

/**
 * Keeps encoding apart from sending: when encoding fails, nothing has gone to the printer yet, and
 * failEarly throws an error that says so. Errors from sending pass through as they are, since part
 * of the paper may be out by then.
 */
async function print(printer: ThermalPrinter, encode: () => Uint8Array) {
  let ticket: Uint8Array;
  try {
    ticket = encode();
  } catch {
    // What other senders have queued may lack what every paper needs.
    failEarly(new PrintTransportError('El documento llegó incompleto: no se puede imprimir.'));
  }
  await sendToPrinter(printer, ticket);
}

/**
 * A claim that failed is shown like a paper that failed. Events of other types leave the status
 * unchanged.
 */
function showEvent(event: DrainEvent) {
  if (event.type === 'printed') recordListenerPrinted(jobTypeLabel(event.jobType));
  if (event.type === 'failed' || event.type === 'claim-failed') {
    recordListenerError(`${jobTypeLabel(event.jobType)}: ${event.error}`);
  }
  if (event.type === 'list-failed') recordListenerError(`No se pudo leer la cola: ${event.error}`);
}
