/*
 * Issues, reads and retries tax documents over the API, each as a TanStack Query hook. Writes
 * refresh what they may have changed: issuing refreshes the lists, a retry the document as well.
 * The readings use skipToken when there is no id, so a component can call their hooks before it
 * knows one.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { dteKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { takeStep } from '@/core/writes/takeStep';
import { type DteDocument, isDtePending, isDteRetryable } from './dteStatus';
import type { IssueDteDto } from './issueDteDto';

const POLL_MS = 3000;

/**
 * The id is encoded, so a slash in it can't change the path: 'a/b' with 'pdf' gives dte/a%2Fb/pdf.
 */
const dtePath = (id: string, action?: string) =>
  `dte/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

/**
 * Shows no error itself, unlike the retry below, so a failure is left to the caller.
 */
const issueMutation = mutationOptions({
  mutationFn: (document: IssueDteDto) =>
    apiClient.post('dte/issue', { json: document }).json<{ documentId: string }>(),
  onSuccess: refreshOnSuccess(dteKeys.lists()),
});

export const useIssueDte = () => useMutation(issueMutation);

const readDocument = (id: string, signal?: AbortSignal) =>
  apiClient.get(dtePath(id), { signal }).json<DteDocument>();

const documentQuery = (id: string | undefined) =>
  queryOptions({
    queryKey: dteKeys.detail(id),
    queryFn: id ? ({ signal }) => readDocument(id, signal) : skipToken,
    // Gives 3000 while the document is pending and false otherwise, which stops the polling.
    refetchInterval: ({ state }) => isDtePending(state.data?.status) && POLL_MS,
  });

/** Read again until the tax service has answered. */
export const useDte = (id: string | undefined) => useQuery(documentQuery(id));

const retryMutation = mutationOptions({
  mutationFn: (id: string) =>
    takeStep({
      send: () => apiClient.post(dtePath(id, 'retry')),
      read: () => readDocument(id),
      // What counts is the document's own status: the retry is done once that is no longer
      // retryable.
      isDone: ({ status }) => !isDteRetryable(status),
    }),
  onError: showErrorToast,
  // Also after a failure: the answer alone may have been lost.
  onSettled: (_answer, _error, id, _before, { client }) =>
    refresh(client, dteKeys.detail(id), dteKeys.lists()),
});

export const useRetryDte = () => useMutation(retryMutation);

const pdfQuery = (id: string | undefined) =>
  queryOptions({
    queryKey: dteKeys.pdf(id),
    queryFn: id
      ? ({ signal }) =>
          apiClient.get(dtePath(id, 'pdf'), { signal }).json<{ url?: string | null }>()
      : skipToken,
    // Read when somebody wants to see it.
    enabled: false,
  });

/**
 * Sends nothing on its own; the caller has to refetch, and the url may be null or missing even
 * then.
 */
export const useDtePdfUrl = (id: string | undefined) => useQuery(pdfQuery(id));
