/*
 * Follows a queued receipt through leftInQueue and stays silent when that finds nothing left.
 * Otherwise it tells people, in words that depend on whether some paper may have come out.
 */
import { isCertainlyBlank } from '../print-jobs/isCertainlyBlank';
import { leftInQueue } from '../print-jobs/leftInQueue';
import type { Place } from '../print-jobs/printJobsApi';
import type { QueuedReceipt } from './queueReceipt';
import { type ReceiptElsewhere, tellNotOut } from './tellQueued';

/** A receipt that another device prints is news where it doesn't come out. */
export async function tellUnlessOut(
  { jobId, printer }: QueuedReceipt,
  receipt: Place & ReceiptElsewhere,
  { isRoutine }: { isRoutine: boolean },
): Promise<void> {
  const left = await leftInQueue({ id: jobId, printerId: printer.id }, receipt);
  if (!left) return;
  // A job that was sent has no known end, and a failed one is in doubt unless it certainly left
  // the paper blank.
  const isUncertain =
    left.status === 'SENT' || (left.status === 'FAILED' && !isCertainlyBlank(left));
  tellNotOut(printer.name, receipt, { isUncertain, isRoutine });
}
