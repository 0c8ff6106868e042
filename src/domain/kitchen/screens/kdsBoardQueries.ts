import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { catchUp } from '@/core/cache/catchUp';
import { kdsKeys } from '@/core/cache/queryKeys';
import { showChange } from '@/core/cache/showChange';
import { KDS_POLL_INTERVAL_MS } from '@/core/config/constants';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { kdsScreenPath } from './kdsScreenQueries';
import type { KdsItem, KdsItemStatus } from './types';

/** On a silent line the cooks must soon hear that tickets may be missing. */
const BOARD_TIMEOUT_MS = 8000;
/** A board that has missed a reading or two may show what colleagues have long finished. */
const OUTDATED_MS = 2 * KDS_POLL_INTERVAL_MS;

export const kdsBoardQuery = (screenId: string) =>
  queryOptions({
    queryKey: kdsKeys.orders(screenId),
    queryFn: screenId ? ({ signal }) => fetchBoard(screenId, signal) : skipToken,
    staleTime: 0,
  });

const fetchBoard = (screenId: string, signal?: AbortSignal) =>
  apiClient
    .get(kdsScreenPath(screenId, '/board'), { signal, timeout: BOARD_TIMEOUT_MS })
    .json<KdsItem[]>();

/** The lines of a station in the order in which the kitchen sees them, or what `select` makes of them. */
export const useKdsBoard = <Result = KdsItem[]>(
  screenId: string,
  poll = true,
  select?: (lines: KdsItem[]) => Result,
) =>
  useQuery({ ...kdsBoardQuery(screenId), refetchInterval: poll && KDS_POLL_INTERVAL_MS, select });

type KdsItemChange = { itemId: string; status: KdsItemStatus };

/** Shows a change as soon as the server has taken it, and reads the board again either way. */
const itemStatusMutation = (screenId: string) =>
  mutationOptions({
    async mutationFn(change: KdsItemChange, { client }): Promise<KdsItemStatus> {
      if (await isFinishedMeanwhile(client, screenId, change)) return 'READY';
      await doneDespiteError(sendStatus(screenId, change), async (error) =>
        mayBeDone(error) && (await hasStatus(screenId, change)) ? true : null,
      );
      return change.status;
    },
    onSuccess: (status, { itemId }, _before, { client }) =>
      showChange(client, { queryKey: kdsKeys.orders(screenId) }, (lines: KdsItem[]) =>
        lines.map((line) => (line.id === itemId ? { ...line, kdsStatus: status } : line)),
      ),
    onError: showErrorToast,
    onSettled: (_done, _error, _change, _before, { client }) =>
      catchUp(client, kdsKeys.orders(screenId)),
  });

/** Starting a finished line would take it off the pickup display. */
async function isFinishedMeanwhile(client: QueryClient, screenId: string, change: KdsItemChange) {
  const readAt = client.getQueryState(kdsBoardQuery(screenId).queryKey)?.dataUpdatedAt ?? 0;
  const mayUndo = change.status === 'IN_PROGRESS' && Date.now() - readAt > OUTDATED_MS;
  return mayUndo && hasStatus(screenId, { ...change, status: 'READY' });
}

async function sendStatus(screenId: string, { itemId, status }: KdsItemChange) {
  const path = kdsScreenPath(screenId, `/items/${encodeURIComponent(itemId)}/status`);
  await apiClient.patch(path, { json: { status } });
  return true;
}

async function hasStatus(screenId: string, { itemId, status }: KdsItemChange) {
  const lines = await fetchBoard(screenId);
  return lines.some(({ id, kdsStatus }) => id === itemId && kdsStatus === status);
}

/** Moves one line of the station's board to another status. */
export const useMarkKdsItemReady = (screenId: string) => useMutation(itemStatusMutation(screenId));

/* The rest of what the service offers here. No screen uses it yet. */

export const useKdsReadyOrders = (screenId: string, poll = true) =>
  useQuery({
    queryKey: kdsKeys.ready(screenId),
    queryFn: screenId
      ? ({ signal }) => apiClient.get(kdsScreenPath(screenId, '/ready'), { signal }).json<unknown>()
      : skipToken,
    staleTime: 0,
    refetchInterval: poll && KDS_POLL_INTERVAL_MS,
  });
