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

const findJob = async (id: string) => (await newestPrintJobs({}, {})).find((job) => job.id === id);
