import { isKitchenJobType, isKitchenModel } from './jobTypes';
import { newestJobs } from './newestJobs';
import type { PrintJob } from './PrintJob';
import { listPrintJobs } from './printJobsApi';

/**
 * Whether the kitchen gets the ticket of an order already: some servers queue it by themselves, and a
 * job may be there although its sender never heard so.
 */
export async function hasKitchenJob(orderId: string, branchId: string | null): Promise<boolean> {
  const list = (page: number) => listPrintJobs({ limit: 100, page }, { branchId });
  const isIt = (job: PrintJob) =>
    job.orderId === orderId &&
    isKitchenJobType(job.type) &&
    job.status !== 'CANCELLED' &&
    // A later round says nothing about the first ticket.
    !(isKitchenModel(job.payloadJson) && job.payloadJson.roundLabel);
  return (await newestJobs(list)).some(isIt);
}
