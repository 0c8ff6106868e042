import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { claimJob } from '../print-jobs/claimJob';
import { createPrintJob } from '../print-jobs/createPrintJob';
import { jobTypeOf } from '../print-jobs/jobTypes';
import { markPrintJobFailed, resolvePrintJob, retryPrintJob } from '../print-jobs/printJobsApi';
import { lookForPapers } from './lookForPapers';
import { replaceUnprinted } from './replaceUnprinted';
import { tellPeople } from './ticketNotices';
import { isNotCooked, markOf, whatAPressGives } from './whatAPressGives';

/**
 * Sends a whole order to the printer that people have chosen, as when the kitchen's own is broken. What still waits
 * for another printer doesn't come out there later. Answers whether it was sent: nobody cooks what was called off.
 */
export async function queueByHand(orderId: string, printerId: string): Promise<boolean> {
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const found = await lookForPapers(orderId, branchId);
  const given = whatAPressGives(found.order.items, found.paperOf, found.order.status);
  if (given.give === 'answer' && isNotCooked(given.as)) {
    await tellPeople([given.as]);
    return false;
  }
  const replaced = await replaceUnprinted(found);
  if (!replaced) return queueByHand(orderId, printerId);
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
    await createPrintJob({ printerId, orderId, type: jobTypeOf('kitchen'), payloadJson });
  } catch (error) {
    await replaced.bringBack();
    for (const { id } of taken) await putBack(id).catch(() => undefined);
    throw error;
  }
  for (const { id } of taken) void resolvePrintJob(id, false).catch(() => undefined);
  void replaced.discardFailed();
  return true;
}

/** The service takes only what has failed back into its queue. */
const putBack = (jobId: string) =>
  markPrintJobFailed(jobId, 'No se pudo pasar a otra impresora').then(() => retryPrintJob(jobId));
