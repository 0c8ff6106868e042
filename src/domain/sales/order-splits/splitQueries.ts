import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQueries,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { takeStep } from '@/core/writes/takeStep';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import { fetchOrderSplits } from './fetchOrderSplits';
import { SplitProblem } from './splitChargeAmount';
import { isCoveredBy, isLive, isPending, unattributedPaid } from './splitPayments';
import type { OrderSplit, SplitDefinition } from './types';

/** Begins with the order's own key, so that whatever refreshes the order refreshes its parts. */
export const orderSplitKeys = (orderId: string) =>
  [...orderKeys.detail(orderId), 'splits'] as const;

const splitsQuery = (orderId: string) =>
  queryOptions({
    queryKey: orderSplitKeys(orderId),
    queryFn: ({ signal }) => fetchOrderSplits(orderId, signal),
    // A colleague may be charging the other half of the table.
    staleTime: 0,
  });

export function useOrderSplits(orderId: string, { enabled = true } = {}) {
  const live = useLiveRefetch();
  return useQuery({ ...splitsQuery(orderId), ...live, enabled: enabled && orderId !== '' });
}

/** Which of the orders are charged in parts. None is before that is known. */
export const useDividedIds = (orderIds: readonly string[]): ReadonlySet<string> =>
  useQueries({
    queries: orderIds.map(splitsQuery),
    combine: (results) =>
      new Set(orderIds.filter((_id, index) => results[index]?.data?.some(isLive))),
  });

type Context = { client: QueryClient };

/** A write counts as running until the screen shows what came of it. */
const showOrder = (client: QueryClient, orderId: string) =>
  client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });

/** A refusal mostly means that a colleague was faster, and that the screen is out of date. */
function tellAndReadAgain(
  error: unknown,
  { orderId }: { orderId: string },
  _before: unknown,
  { client }: Context,
) {
  if (error instanceof SplitProblem) addToast({ title: error.message, color: 'warning' });
  else showErrorToast(error);
  refresh(client, orderKeys.detail(orderId));
}

type SplitStep = {
  orderId: string;
  send: () => Promise<unknown>;
  isDone: (splits: OrderSplit[]) => boolean;
};

/** Answers whether it was refused because the order's parts are that way already, as by a colleague. */
async function takeSplitStep({ orderId, send, isDone }: SplitStep) {
  const { isRefused } = await takeStep({
    async send() {
      await send();
      return { isRefused: false };
    },
    read: async (failure) => ({
      splits: await fetchOrderSplits(orderId),
      isRefused: !mayBeDone(failure),
    }),
    isDone: ({ splits }) => isDone(splits),
  });
  return isRefused;
}

type Division = { orderId: string; splits: SplitDefinition[] };

const createSplitsMutation = mutationOptions({
  mutationFn: ({ orderId, splits }: Division) =>
    takeSplitStep({
      orderId,
      send: () => apiClient.post(orderPath(orderId, 'splits'), { json: { splits } }),
      isDone: (existing) => contentsOf(existing.filter(isLive)) === contentsOf(splits),
    }),
  onSuccess: (_answer, { orderId }, _before, { client }) => showOrder(client, orderId),
  onError: tellAndReadAgain,
});

const contentsOf = (splits: readonly SplitDefinition[]) =>
  splits
    .map(({ itemIds }) => [...itemIds].sort().join())
    .sort()
    .join(' ');

export const useCreateSplits = () => useMutation(createSplitsMutation);

type Part = { orderId: string; splitId: string };

const partPath = (splitId: string, action: string) =>
  `pos-order-splits/${encodeURIComponent(splitId)}/${action}`;

type ChargedPart = Part & {
  /** This device has just seen its payment arrive. Otherwise somebody says so, who may be mistaken. */
  isJustCharged?: boolean;
};

const markPaidMutation = mutationOptions({
  async mutationFn({ orderId, splitId, isJustCharged }: ChargedPart) {
    if (!isJustCharged) await requirePayment(orderId, splitId);
    return takeSplitStep({
      orderId,
      send: () => apiClient.post(partPath(splitId, 'mark-paid')),
      isDone: (splits) => splits.some(({ id, status }) => id === splitId && status === 'PAID'),
    });
  },
  onSuccess(_answer, { orderId }, _before, { client }) {
    refresh(client, orderKeys.lists(), tableKeys.all);
    return showOrder(client, orderId);
  },
  onError: tellAndReadAgain,
});

/** What the screen shows may be older than a colleague's confirmation, which used up the payment. */
async function requirePayment(orderId: string, splitId: string) {
  // The order is read first: the parts read after it hold every confirmation of the payments it has.
  const order = await fetchOrderById(orderId);
  const splits = await fetchOrderSplits(orderId);
  const split = splits.find(({ id }) => id === splitId);
  if (split && isPending(split) && !isCoveredBy(unattributedPaid(order, splits), split)) {
    throw new SplitProblem('Esta parte no tiene un cobro por confirmar. Revisá cuáles faltan.');
  }
}

export const useMarkSplitPaid = () => useMutation(markPaidMutation);

const cancelMutation = mutationOptions({
  mutationFn: ({ orderId, splitId }: Part) =>
    takeSplitStep({
      orderId,
      send: () => apiClient.post(partPath(splitId, 'cancel')),
      isDone: (splits) => splits.some(({ id, status }) => id === splitId && status === 'CANCELLED'),
    }),
  onSuccess: (_answer, { orderId }, _before, { client }) => showOrder(client, orderId),
  onError: tellAndReadAgain,
});

/** What the part came to stays on the order, to be charged with its balance. */
export const useCancelSplit = () => useMutation(cancelMutation);

export const HAS_PAYMENTS =
  'Hay pagos registrados o pendientes de confirmar. Primero revisá esas partes.';

const clearMutation = mutationOptions({
  async mutationFn({ orderId }: { orderId: string }) {
    // A colleague may have charged a part while this device asked about undoing.
    const { amountPaid } = await fetchOrderById(orderId);
    if (Number(amountPaid ?? 0) > 0) throw new SplitProblem(HAS_PAYMENTS);
    return takeSplitStep({
      orderId,
      send: () => apiClient.delete(orderPath(orderId, 'splits')),
      isDone: (splits) => !splits.some(isLive),
    });
  },
  onSuccess: (_answer, { orderId }, _before, { client }) => showOrder(client, orderId),
  onError: tellAndReadAgain,
});

/** Undoes a division. */
export const useClearSplits = () => useMutation(clearMutation);
