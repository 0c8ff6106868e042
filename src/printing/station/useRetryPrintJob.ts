/*
 * Puts a print job back in the queue on request and starts a drain at once, unless the job needs
 * no paper any more.
 */
import { mutationOptions, useMutation } from '@tanstack/react-query';
import { printJobKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import type { PrintJob } from '../print-jobs/PrintJob';
import { putBackInQueue } from '../print-jobs/settleJob';
import { runDrainOnce } from './drainRunner';

const retryMutation = mutationOptions({
  /** Answers whether it waits there again. */
  async mutationFn(job: PrintJob) {
    const { needsNoPaper } = await import('../kitchen-tickets/printByHand');
    if (await needsNoPaper(job)) return false;
    // Awaited, so that the drain started next can find the job in the queue.
    await putBackInQueue(job.id);
    // Whoever stands at the printer waits for it.
    void runDrainOnce();
    return true;
  },
  onSuccess: refreshOnSuccess(printJobKeys.all),
});

export const useRetryPrintJob = () => useMutation(retryMutation);
