import { takeStep } from '@/core/writes/takeStep';
import type { PrintJob } from './PrintJob';
import { newestPrintJobs, resolvePrintJob, retryPrintJob } from './printJobsApi';

/** A person says what became of a job. */
export const settleJob = (id: string, printed: boolean): Promise<PrintJob> =>
  takeStep({
    send: () => resolvePrintJob(id, printed),
    read: () => findJob(id),
    isDone: ({ status }) => status === (printed ? 'PRINTED' : 'CANCELLED'),
  });

/** A person wants a failed job on paper after all. */
export const putBackInQueue = (id: string): Promise<PrintJob> =>
  takeStep({
    send: () => retryPrintJob(id),
    read: () => findJob(id),
    isDone: ({ status }) => status !== 'FAILED',
  });

/** People may see to it days later. */
async function findJob(id: string) {
  const find = (jobs: readonly PrintJob[]) => jobs.find((job) => job.id === id);
  return find(await newestPrintJobs({}, { isEnough: (jobs) => find(jobs) !== undefined }));
}
