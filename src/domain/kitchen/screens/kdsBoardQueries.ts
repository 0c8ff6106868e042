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
import { onServiceClock } from '@/core/dates/serviceClock';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { changeFields } from '@/core/writes/changeFields';
import { takeStep } from '@/core/writes/takeStep';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { kdsScreenPath } from './kdsScreenQueries';
import { noteLaterDishes } from './laterDishes';
import type { KdsItem, KdsItemStatus } from './types';

/** On a silent line the cooks must soon hear that tickets may be missing. */
const BOARD_TIMEOUT_MS = 8000;
/** A board that has missed a reading or two may show what colleagues have long finished. */
const OUTDATED_MS = 2 * KDS_POLL_INTERVAL_MS;

export const kdsBoardQuery = (screenId: string) =>
  queryOptions({
    queryKey: kdsKeys.orders(screenId),
    queryFn: screenId
      ? async ({ client, signal }) => {
          const lines = await fetchBoard(screenId, signal);
          noteLaterDishes(lines, lastReading(client, screenId), isReviewedHere(client));
          return lines;
        }
      : skipToken,
    staleTime: 0,
  });

function lastReading(client: QueryClient, screenId: string) {
  const last = client.getQueryState<KdsItem[]>(kdsKeys.orders(screenId));
  return last?.data && { lines: last.data, at: onServiceClock(last.dataUpdatedAt) };
}

function isReviewedHere(client: QueryClient) {
  const { activeBranchId } = useCurrentUserStore.getState();
  return isSwitchedOn(
    knownBranchSettings(client, activeBranchId),
    'requiresReviewBeforeFulfillment',
  );
}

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
      await setStatus(screenId, change);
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
  if (!mayUndo) return false;
  const line = await readLine(screenId, change.itemId);
  return line?.kdsStatus === 'READY';
}

/** A step that had no answer, and arrives after the next one, would take a finished dish back. */
function setStatus(screenId: string, { itemId, status }: KdsItemChange) {
  const path = kdsScreenPath(screenId, `/items/${encodeURIComponent(itemId)}/status`);
  const send = async (json: object) => {
    await apiClient.patch(path, { json });
  };
  return changeFields(
    path,
    { status },
    {
      async read() {
        const line = await readLine(screenId, itemId);
        return line && { name: line.productNameSnapshot, status: line.kdsStatus };
      },
      send: (json) =>
        takeStep({
          send: () => send(json),
          isEcho: () => false,
          read: async () => ({ line: await readLine(screenId, itemId) }),
          // With its last dish an order may be over, and leaves the board.
          isDone: ({ line }) => !line || line.kdsStatus === status,
        }),
      sendSome: send,
    },
  );
}

async function readLine(screenId: string, itemId: string) {
  const lines = await fetchBoard(screenId);
  return lines.find(({ id }) => id === itemId);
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
