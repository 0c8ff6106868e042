import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { claimJob } from '../print-jobs/claimJob';
import { createPrintJob } from '../print-jobs/createPrintJob';
import { isCertainlyBlank } from '../print-jobs/isCertainlyBlank';
import { jobTypeOf } from '../print-jobs/jobTypes';
import { leftInQueue } from '../print-jobs/leftInQueue';
import type { PrintJob } from '../print-jobs/PrintJob';
import { markPrintJobFailed, resolvePrintJob, retryPrintJob } from '../print-jobs/printJobsApi';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { type FoundPapers, lookForPapers } from './lookForPapers';
import { replaceUnprinted } from './replaceUnprinted';
import { tellPeople, withdrawLeft } from './ticketNotices';
import { isNotCooked, markOf, whatAPressGives } from './whatAPressGives';

/**
 * Sends a whole order to the printer that people have chosen, as when the kitchen's own is broken. What still waits
 * for another printer doesn't come out there later. Answers whether it was sent: nobody cooks what was called off.
 */
export async function queueByHand(
  orderId: string,
  printer: Pick<BackendPrinter, 'id' | 'name'>,
): Promise<boolean> {
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const found = await lookForPapers(orderId, branchId);
  const given = whatAPressGives(found.order.items, found.paperOf, found.order.status);
  if (given.give === 'answer' && isNotCooked(given.as)) {
    await tellPeople([given.as]);
    return false;
  }
  const replaced = await replaceUnprinted(found);
  if (!replaced) return queueByHand(orderId, printer);
  const waiting = found.jobs.filter(({ status }) => status === 'PENDING');
  const claims = await Promise.all(waiting.map(({ id }) => claimJob(id, branchId)));
  const taken = waiting.filter((_job, index) => claims[index] === 'ours');
  const { order } = found;
  const repeated = markOf(order.items, found.paperWithout(taken));
  const payloadJson = await kitchenTicketOf(order, {
    isCopy: repeated === 'certainly',
    mayBeRepeated: repeated === 'perhaps',
  });
  try {
    const job = { printerId: printer.id, orderId, type: jobTypeOf('kitchen'), payloadJson };
    void tellIfLeft(await createPrintJob(job), { order, branchId, printerName: printer.name });
  } catch (error) {
    await replaced.bringBack();
    for (const { id } of taken) await putBack(id).catch(() => undefined);
    throw error;
  }
  for (const { id } of taken) void resolvePrintJob(id, false).catch(() => undefined);
  void replaced.discardFailed();
  return true;
}

/** The kitchen may have no other paper of it. What may be out all the same stands in "Sin imprimir" only. */
async function tellIfLeft(
  job: PrintJob,
  {
    order,
    branchId,
    printerName,
  }: Pick<FoundPapers, 'order'> & { branchId: string | null; printerName: string },
) {
  let left = await leftInQueue(job, { branchId });
  if (left?.status === 'PENDING') {
    await tellPeople(['left', printerName, { id: job.id, rest: order }]);
    left = await leftInQueue(job, { branchId }, { isTold: true });
    withdrawLeft(job.id);
  }
  if (left?.status === 'FAILED' && isCertainlyBlank(left)) {
    await tellPeople(['unprinted', printerName]);
  }
}

/** The service takes only what has failed back into its queue. */
const putBack = (jobId: string) =>
  markPrintJobFailed(jobId, 'No se pudo pasar a otra impresora').then(() => retryPrintJob(jobId));
