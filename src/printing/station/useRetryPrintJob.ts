import { mutationOptions, useMutation } from '@tanstack/react-query';
import { printJobKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { putBackInQueue } from '../print-jobs/settleJob';
import { runDrainOnce } from './drainRunner';

const retryMutation = mutationOptions({
  async mutationFn(jobId: string) {
    const job = await putBackInQueue(jobId);
    // Whoever stands at the printer waits for it.
    void runDrainOnce();
    return job;
  },
  onSuccess: refreshOnSuccess(printJobKeys.all),
});

export const useRetryPrintJob = () => useMutation(retryMutation);
