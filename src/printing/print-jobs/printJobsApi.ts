import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import type { NewPrintJob, PrintJob, PrintJobStatus } from './PrintJob';

export type PrintJobFilters = {
  status?: PrintJobStatus | '' | null;
  printerId?: string | null;
  branchId?: string | null;
  /** From 1. */
  page?: number;
  limit?: number;
};

/** The branch that a job belongs to; the active one unless it is given. */
export type Place = { branchId?: string | null };

const jobPath = (id: string, action: string) => `print-jobs/${encodeURIComponent(id)}/${action}`;

const headersOf = ({ branchId }: Place) => (branchId ? { [BRANCH_HEADER]: branchId } : undefined);

/** For `createPrintJob`, which sees to it that it is done once. */
export const postPrintJob = (job: NewPrintJob, place: Place) =>
  apiClient.post('print-jobs', { json: job, headers: headersOf(place) }).json<PrintJob>();

export const listPrintJobs = (
  filters: PrintJobFilters = {},
  { signal, ...place }: Place & { signal?: AbortSignal } = {},
) =>
  apiClient
    .get('print-jobs', { searchParams: listParams(filters), headers: headersOf(place), signal })
    .json<PagedList<PrintJob>>();

/** The latest ones, of one printer or of all. They stand at one of the queue's ends. */
export async function newestPrintJobs(
  { printerId }: Pick<PrintJobFilters, 'printerId'>,
  place: Place,
): Promise<PrintJob[]> {
  const list = (page: number) => listPrintJobs({ printerId, limit: 100, page }, place);
  const { items, meta } = await list(1);
  const pageCount = Math.ceil(meta.total / meta.limit);
  const last = pageCount > 1 ? (await list(pageCount)).items : [];
  return [...items, ...last];
}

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
export const retryPrintJob = (id: string, place: Place = {}) =>
  apiClient.post(jobPath(id, 'retry'), { headers: headersOf(place) }).json<PrintJob>();

/** A person says what became of a job: it is on paper, or nobody needs it any more. */
export const resolvePrintJob = (id: string, printed: boolean, place: Place = {}) =>
  apiClient
    .post(jobPath(id, 'resolve'), { json: { printed }, headers: headersOf(place) })
    .json<PrintJob>();
