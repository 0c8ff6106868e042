/*
 * Reads the print queue for the screens through React Query: a filtered page, the newest jobs, and
 * those that need attention. A hook only passes its arguments to a query-options factory, which
 * keeps key, request and freshness together and hands the query's abort signal down to the
 * request. Only the attention view polls, and its answer is checked before it reaches the cache.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { printJobKeys } from '@/core/cache/queryKeys';
import type { PrintJob } from './PrintJob';
import { listPrintJobs, newestPrintJobs, type PrintJobFilters } from './printJobsApi';

const JOBS_FRESH_MS = 15_000;
/**
 * Longer than the fifteen seconds of freshness, which don't hold a poll back: they only spare a
 * request when a screen opens soon after an answer.
 */
const ATTENTION_POLL_MS = 30_000;

const jobsQuery = (filters: PrintJobFilters) =>
  queryOptions({
    queryKey: printJobKeys.list(filters),
    queryFn: ({ signal }) => listPrintJobs(filters, { signal }),
    staleTime: JOBS_FRESH_MS,
  });

export const usePrintJobs = (filters: PrintJobFilters = {}) => useQuery(jobsQuery(filters));

/** `count` is a hundred at most. */
const newestJobsQuery = (count: number) =>
  queryOptions({
    queryKey: printJobKeys.list({ newest: count }),
    // Without `isEnough` the reading stops after two pages, one of which may hold a single job. So
    // no more than a hundred are sure to come.
    queryFn: ({ signal }) => newestPrintJobs({}, { signal, count }),
    staleTime: JOBS_FRESH_MS,
  });

/** The latest of the branch, in the queue's own order. */
export const useNewestPrintJobs = (count: number) => useQuery(newestJobsQuery(count));

const needsAttentionQuery = (branchId: string | null | undefined) =>
  queryOptions({
    queryKey: printJobKeys.needsAttention(branchId),
    queryFn: async ({ signal }) => {
      const searchParams = listParams({ branchId });
      const answer = apiClient.get('print-jobs/needs-attention', { searchParams, signal });
      // A throw here puts the query into its error state, where an empty list would look like a
      // quiet queue.
      return parsePrintJobList(await answer.json());
    },
    staleTime: JOBS_FRESH_MS,
    refetchInterval: ATTENTION_POLL_MS,
  });

/** The jobs of which nobody knows whether they came out on paper. */
export const useNeedsAttentionPrintJobs = (
  branchId: string | null | undefined,
  { enabled = true } = {},
) => useQuery({ ...needsAttentionQuery(branchId), enabled });

/** An answer in another form must not pass for "nothing is wrong". */
export function parsePrintJobList(value: unknown): PrintJob[] {
  // `every` holds for an empty array, so a queue without jobs passes.
  if (Array.isArray(value) && value.every(isPrintJob)) return value;
  throw new Error('No se pudo leer la cola de impresión. Intenta actualizarla.');
}

function isPrintJob(value: unknown): value is PrintJob {
  // Null and undefined can't be destructured; as an empty object they fail the test below instead
  // of throwing a TypeError.
  const { id, type, status } = (value ?? {}) as Partial<Record<keyof PrintJob, unknown>>;
  return [id, type, status].every((text) => typeof text === 'string');
}
