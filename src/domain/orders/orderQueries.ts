import {
  infiniteQueryOptions,
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { catchUp } from '@/core/cache/catchUp';
import { lookNow } from '@/core/cache/lookNow';
import { loadsOn } from '@/core/cache/pages';
import { availabilityKeys, orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showChange } from '@/core/cache/showChange';
import { untilRead } from '@/core/cache/untilRead';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorToast, showErrorToast } from '@/core/errors/errorToast';
import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { changeFields } from '@/core/writes/changeFields';
import { takeStep } from '@/core/writes/takeStep';
import { useLiveRefetch } from '../live/realtime/useLiveRefetch';
import { hasRound } from './hasRound';
import { isWholeOrder } from './isWholeOrder';
import type { DiningMode } from './labels/diningModeLabels';
import { distrustWebPayment, hasPaidOnWeb, withWebPayment } from './online/paidOnWeb';
import { dueOf } from './orderActions';
import { orderLabel } from './orderLabels';
import { hasTaken } from './orderStatus';
import {
  createOrder,
  fetchOrderById,
  modifyOrder,
  type OrderFilters,
  orderPath,
  searchOrders,
} from './ordersApi';
import { sendOnToKitchen } from './sentToKitchen';
import { showOrder } from './showOrder';
import type { CreatePosOrderDto, DraftItem, PosOrder, PosOrderItemDto } from './types';

const ordersQuery = (filters: OrderFilters) =>
  queryOptions({
    queryKey: orderKeys.list(filters),
    queryFn: ({ signal }) => searchOrders(filters, signal),
  });

export const useOrders = (filters: OrderFilters, { enabled = true } = {}) =>
  useQuery({ ...ordersQuery(filters), enabled });

export const orderQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: orderKeys.detail(id),
    queryFn: id
      ? async ({ signal, client }) => newest(client, await fetchOrderById(id, signal))
      : skipToken,
  });

/** A slow answer may tell of an account as it was before a round, or before it was paid. */
function newest(client: QueryClient, order: PosOrder): PosOrder {
  const known = client.getQueryData<PosOrder>(orderKeys.detail(order.id));
  return known && known.updatedAt > order.updatedAt ? known : order;
}

export const useOrder = (id: string | null | undefined) =>
  useQuery({ ...orderQuery(id), ...untilRead });

export const infiniteOrdersQuery = (filters: OrderFilters) =>
  infiniteQueryOptions({
    queryKey: [...orderKeys.lists(), 'infinite', filters],
    ...loadsOn((page, signal) => searchOrders({ ...filters, page }, signal)),
  });

export function useInfiniteOrders(filters: OrderFilters, { enabled = true } = {}) {
  const live = useLiveRefetch();
  return useInfiniteQuery({ ...infiniteOrdersQuery(filters), ...live, enabled });
}

type NewOrder = { dto: CreatePosOrderDto; headers?: Record<string, string> };

export const createOrderMutation = mutationOptions({
  mutationFn: ({ dto, headers }: NewOrder) => createOrder(dto, headers),
  onSuccess(order, _input, _before, { client }) {
    listAnswer(client, order);
    refresh(client, availabilityKeys.all);
  },
  onError(error, { dto }, _before, { client }) {
    // Its table may have been deleted.
    if (dto.tableId && httpStatusOf(error) === 404) refresh(client, tableKeys.list());
  },
});

type Round = {
  orderId: string;
  addItems: PosOrderItemDto[];
  reason?: string;
  headers?: Record<string, string>;
};

/** What came of a round takes the place of what an earlier attempt had to tell. */
export const ROUND_NOTICE = 'round';

export const modifyOrderMutation = mutationOptions({
  mutationFn: ({ orderId, headers, ...round }: Round, { client }) =>
    modifyOrder(orderId, round, headers).catch(async (error) => {
      const closed = isOfClosedOrder(error) && (await lookNow(client, orderQuery(orderId)));
      if (closed && hasRound(closed, round.addItems)) return closed;
      // Sent again, the server knows its lines by their ids.
      throw leaveOpen(error);
    }),
  onSuccess(order, _input, _before, { client }) {
    showAnswer(client, order);
    refresh(client, availabilityKeys.all);
  },
  onError(error) {
    // Whoever adds the round tells of what has a way out: a closed account, or a price to approve.
    if (isOfClosedOrder(error) || isApprovalRequiredError(error)) return;
    addToast({ ...errorToast(error), dedupeKey: ROUND_NOTICE });
  },
});

/** The order was paid or cancelled before the round came. */
export const isOfClosedOrder = (error: unknown) =>
  extractErrorCode(error) === 'POS_ORDER_NOT_EDITABLE';

type Transition = {
  id: string;
  action: string;
  reason?: string;
  headers?: Record<string, string>;
};

/** A step whose answer was lost, or that somebody else took first, counts as taken. */
async function moveOn(transition: Transition, client: QueryClient) {
  const send = () => sendTransition(transition, client);
  const { id, action } = transition;
  const { order } = await (action === 'prepare' ? sendOnToKitchen(id, send) : send());
  return order;
}

async function sendTransition({ id, action, reason, headers }: Transition, client: QueryClient) {
  let mayBeOfOthers = false;
  const order = await takeStep({
    send: () =>
      apiClient
        .post(orderPath(id, action), { json: reason?.trim() ? { reason } : undefined, headers })
        .json<PosOrder>(),
    isEcho: (refusal) =>
      extractErrorCode(refusal) === 'POS_ORDER_INVALID_TRANSITION' ||
      // What an earlier attempt was approved for needs no second approval.
      isApprovalRequiredError(refusal) ||
      // Browsers repeat a request whose line broke, and the second one finds its approval used up.
      headers !== undefined,
    read(failure) {
      mayBeOfOthers = !mayBeDone(failure);
      return readAfterStep(client, id, action);
    },
    isDone: ({ status }) => hasTaken(action, status),
  });
  return { order, mayBeOfOthers };
}

/**
 * While nobody can look, the live link may have told of the step. Its button offers the next one by then, and whoever
 * read that it failed would take that one, too.
 */
const readAfterStep = (client: QueryClient, id: string, action: string) =>
  fetchOrderById(id).catch((error) => {
    const told = client.getQueryData(orderQuery(id).queryKey);
    if (told && hasTaken(action, told.status)) return told;
    throw error;
  });

export const transitionMutation = mutationOptions({
  mutationFn: (transition: Transition, { client }) => moveOn(transition, client),
  onSuccess: (order, { id }, _before, { client }) => showTransition(client, { ...order, id }),
  async onError(error, { id }, _before, { client }) {
    if (extractErrorCode(error) !== 'ORDER_NOT_FULLY_PAID' || !hasPaidOnWeb(id)) return;
    const sale = await lookNow(client, orderQuery(id));
    // What a colleague has just added is owed in any case.
    if (!sale || dueOf(sale) >= 1) return;
    distrustWebPayment(id);
    refresh(client, orderKeys.detail(id), orderKeys.lists(), tableKeys.allOpenOrders());
  },
});

/** Moves an order along: "prepare", "ready", "deliver", "complete", "cancel" or "void". */
export const useTransitionOrder = () => useMutation(transitionMutation);

const transferMutation = mutationOptions({
  mutationFn: ({ orderId, targetSessionId }: { orderId: string; targetSessionId: string }) =>
    // Sent again by the system, it finds the order in that till already.
    takeStep({
      send: () =>
        apiClient
          .patch(orderPath(orderId, 'transfer-session'), { json: { targetSessionId } })
          .json<PosOrder>(),
      read: () => fetchOrderById(orderId),
      isDone: ({ responsibleSessionId, sessionId }) =>
        (responsibleSessionId || sessionId) === targetSessionId,
    }),
  onSuccess(order, _input, _before, { client }) {
    showAnswer(client, order);
    refresh(client, sessionKeys.all);
  },
  onError(error, _transfer, _before, { client }) {
    showErrorToast(error);
    // The order may be there already, or that till closed.
    refresh(client, sessionKeys.all);
  },
});

/** Hands an order to another till. */
export const useTransferOrderSession = () => useMutation(transferMutation);

export const nameMutation = mutationOptions({
  mutationFn: ({ orderId, orderName }: { orderId: string; orderName: string | null }) =>
    changeFields<PosOrder>(
      orderPath(orderId, 'order-name'),
      { orderName },
      {
        read: () => fetchOrderById(orderId),
        nameOf: (order) => `Nombre de ${orderLabel(order)}`,
        send: (fields) =>
          apiClient
            .patch(orderPath(orderId, 'order-name'), {
              json: { orderName: fields.orderName ?? undefined },
            })
            .json(),
      },
    ),
  onSuccess(order, _input, _before, { client }) {
    showAnswer(client, order);
  },
});

export const useSetOrderName = () => useMutation(nameMutation);

function showAnswer(client: QueryClient, answer: PosOrder) {
  const order = withWebPayment(answer);
  client.setQueryData(orderQuery(order.id).queryKey, newest(client, order));
  listAnswer(client, order);
}

/** Lists and tables need the changed order alone, and all of them are a lot to read. */
function listAnswer(client: QueryClient, order: PosOrder) {
  if (isWholeOrder(order)) showOrder(client, order);
  else refresh(client, orderKeys.lists(), tableKeys.all);
  refresh(client, tableKeys.visits());
}

/** Shows at once what is known of a changed order, and reads the rest again. */
export function patchOrderDetailFromList(
  client: QueryClient,
  told: Partial<PosOrder> & Pick<PosOrder, 'id'>,
) {
  const order = told.amountPaid === undefined ? told : withWebPayment(told);
  const { queryKey } = orderQuery(order.id);
  showChange(client, { queryKey, exact: true }, (known: PosOrder) => {
    const isOutdated = order.updatedAt !== undefined && order.updatedAt < known.updatedAt;
    return isOutdated ? known : { ...known, ...order };
  });
  catchUp(client, queryKey);
}

function showTransition(client: QueryClient, order: PosOrder) {
  patchOrderDetailFromList(client, order);
  listAnswer(client, order);
  refresh(client, availabilityKeys.all);
}

/* The rest of what the service offers here. No screen uses it yet. */

const QUOTE_FRESH_MS = 30_000;

type QuotedLine = Pick<DraftItem, 'productId' | 'quantity'> & {
  variantId?: string | null;
  options?: readonly unknown[];
};

/** What the server would charge for one line. */
export const useQuoteLine = (
  diningMode: DiningMode,
  line: QuotedLine | null | undefined,
  enabled: boolean,
) =>
  useQuery({
    queryKey: ['pos-quote', diningMode, line],
    queryFn: line ? ({ signal }) => quoteLine(diningMode, line, signal) : skipToken,
    enabled,
    staleTime: QUOTE_FRESH_MS,
    retry: false,
  });

function quoteLine(
  diningMode: DiningMode,
  { productId, variantId, quantity, options = [] }: QuotedLine,
  signal: AbortSignal,
) {
  const item = {
    productId,
    quantity,
    ...(variantId && { variantId }),
    ...(options.length > 0 && { options }),
  };
  return apiClient
    .post('pos-orders/quote', { json: { diningMode, items: [item] }, signal })
    .json<unknown>();
}
