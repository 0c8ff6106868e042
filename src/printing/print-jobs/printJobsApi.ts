import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { legibleJob } from './legibleJob';
import type { NewPrintJob, PrintJob, PrintJobStatus } from './PrintJob';

export type PrintJobFilters = {
  status?: PrintJobStatus | '' | null;
  printerId?: string | null;
  branchId?: string | null;
  /** From 1. */
  page?: number;
  limit?: number;
};

const PAGE_SIZE = 100;
/** People wait for what is read of a queue. An evening's papers are among so many. */
const MOST_JOBS = 600;

/** The branch that a job belongs to; the active one unless it is given. */
export type Place = { branchId?: string | null };

const jobPath = (id: string, action: string) => `print-jobs/${encodeURIComponent(id)}/${action}`;

const headersOf = ({ branchId }: Place) => (branchId ? { [BRANCH_HEADER]: branchId } : undefined);

/** For `createPrintJob`, which sees to it that it is done once. */
export const postPrintJob = (job: NewPrintJob, place: Place) =>
  apiClient.post('print-jobs', { json: job, headers: headersOf(place) }).json<PrintJob>();

export async function listPrintJobs(
  filters: PrintJobFilters = {},
  { signal, ...place }: Place & { signal?: AbortSignal } = {},
): Promise<PagedList<PrintJob>> {
  const options = { searchParams: listParams(filters), headers: headersOf(place), signal };
  const page = await apiClient.get('print-jobs', options).json<PagedList<PrintJob>>();
  return { ...page, items: page.items.map(legibleJob) };
}

type Newest = Place & {
  signal?: AbortSignal;
  /**
   * Whether these go back as far as somebody has to know. Without it, the latest hundred do. `isWhole`: the queue has no
   * others.
   */
  isEnough?: (jobs: readonly PrintJob[], isWhole: boolean) => boolean | Promise<boolean>;
  /** Leaves out the older ones. */
  count?: number;
};

/**
 * Where queues ended that begin with their oldest job. Phones look there several times for each kitchen ticket, and a
 * hundred papers of last year are a hundred kilobytes.
 */
const knownEnds = new Map<string, number>();

/** The latest ones without a gap, in the queue's own order, also of one printer or status. */
export async function newestPrintJobs(
  { printerId, status }: Pick<PrintJobFilters, 'printerId' | 'status'>,
  { isEnough = () => true, count, ...place }: Newest,
): Promise<PrintJob[]> {
  const list = (page: number) =>
    listPrintJobs({ printerId, status, limit: PAGE_SIZE, page }, place);
  const queue = [place.branchId, printerId, status].join();
  const start = knownEnds.get(queue) ?? 1;
  // After a failure it is read from its beginning: it may have become shorter.
  knownEnds.delete(queue);
  const { items, meta } = await list(start);
  const beginsWithOldest = start > 1 || !isLater(items[0], items.at(-1));
  const pageCount = Math.max(Math.ceil(meta.total / meta.limit), 1);
  if (beginsWithOldest) knownEnds.set(queue, pageCount);
  const read = async (number: number) => {
    const page = beginsWithOldest ? pageCount + 1 - number : number;
    const jobs = page === start ? items : (await list(page)).items;
    return beginsWithOldest ? [...jobs].reverse() : jobs;
  };
  const newest: PrintJob[] = [];
  const lastToRead = Math.min(pageCount, Math.ceil(MOST_JOBS / meta.limit));
  // Two at a time, because the last one may hold a single job.
  for (let number = 1; number <= lastToRead; number += 2) {
    const numbers = [number, number + 1].filter((one) => one <= lastToRead);
    newest.push(...(await Promise.all(numbers.map(read))).flat());
    if (await isEnough(newest, numbers.includes(pageCount))) break;
  }
  const wanted = newest.slice(0, count);
  return beginsWithOldest ? wanted.reverse() : wanted;
}

const isLater = (job?: PrintJob, other?: PrintJob) =>
  job !== undefined && other !== undefined && job.createdAt > other.createdAt;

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
