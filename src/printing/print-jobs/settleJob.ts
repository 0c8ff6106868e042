import { doneDespiteError } from '@/core/writes/doneDespiteError';
import type { PrintJob, PrintJobStatus } from './PrintJob';
import { newestPrintJobs, resolvePrintJob, retryPrintJob } from './printJobsApi';

/** A person says what became of a job. */
export const settleJob = (id: string, printed: boolean): Promise<PrintJob> =>
  doneDespiteError(resolvePrintJob(id, printed), () =>
    findJob(id, (status) => status === (printed ? 'PRINTED' : 'CANCELLED')),
  );

/** A person wants a failed job on paper after all. */
export const putBackInQueue = (id: string): Promise<PrintJob> =>
  doneDespiteError(retryPrintJob(id), () => findJob(id, (status) => status !== 'FAILED'));

const findJob = async (id: string, isMeant: (status: PrintJobStatus) => boolean) =>
  (await newestPrintJobs({}, {})).find((job) => job.id === id && isMeant(job.status)) ?? null;
