import { hashKey } from '@tanstack/react-query';
import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { doneDespiteError } from '@/core/cache/doneDespiteError';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { isUnanswered } from '@/core/errors/httpStatus';
import type { PrintJob, PrintJobStatus, PrintJobType } from './PrintJob';

export type PrintJobFilters = {
  status?: PrintJobStatus | '' | null;
  printerId?: string | null;
  branchId?: string | null;
  /** From 1. */
  page?: number;
  limit?: number;
};

type NewPrintJob = {
  printerId: string;
  orderId: string | null;
  type: PrintJobType;
  payloadJson: object;
};

/** The branch that a job belongs to; the active one unless it is given. */
type Place = { branchId?: string | null };

const jobPath = (id: string, action: string) => `print-jobs/${encodeURIComponent(id)}/${action}`;

const headersOf = ({ branchId }: Place) => (branchId ? { [BRANCH_HEADER]: branchId } : undefined);

/** People print again what failed, so after a lost answer the queue tells whether the job is there. */
export const createPrintJob = (job: NewPrintJob): Promise<PrintJob> =>
  doneDespiteError(apiClient.post('print-jobs', { json: job }).json<PrintJob>(), async (error) =>
    isUnanswered(error) ? findWaiting(job) : null,
  );

async function findWaiting({ printerId, orderId, type, payloadJson }: NewPrintJob) {
  const { items } = await listPrintJobs({ status: 'PENDING', printerId, limit: 100 });
  const identity = hashKey([orderId, type, payloadJson]);
  const isSame = (job: PrintJob) => hashKey([job.orderId, job.type, job.payloadJson]) === identity;
  return items.find(isSame) ?? null;
}

export const listPrintJobs = (
  filters: PrintJobFilters = {},
  { signal, ...place }: Place & { signal?: AbortSignal } = {},
) =>
  apiClient
    .get('print-jobs', { searchParams: listParams(filters), headers: headersOf(place), signal })
    .json<PagedList<PrintJob>>();

/** Claims a job for this device. The server refuses a job that somebody has claimed already. */
export const markPrintJobSent = (id: string, place: Place = {}) =>
  apiClient.post(jobPath(id, 'send'), { headers: headersOf(place) }).json<PrintJob>();

export const markPrintJobPrinted = (id: string, place: Place = {}) =>
  apiClient.post(jobPath(id, 'printed'), { headers: headersOf(place) }).json<PrintJob>();

export const markPrintJobFailed = (id: string, errorMessage?: string, place: Place = {}) =>
  apiClient
    .post(jobPath(id, 'fail'), {
      json: errorMessage ? { errorMessage } : {},
      headers: headersOf(place),
    })
    .json<PrintJob>();

/** Puts a failed job back in the queue. */
export const retryPrintJob = (id: string) => apiClient.post(jobPath(id, 'retry')).json<PrintJob>();

/** A person says what became of a job: it is on paper, or nobody needs it any more. */
export const resolvePrintJob = (id: string, printed: boolean) =>
  apiClient.post(jobPath(id, 'resolve'), { json: { printed } }).json<PrintJob>();
