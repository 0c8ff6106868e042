/*
 * Reads online orders through TanStack Query and sends what the staff decide about them. Plain and
 * endless lists poll, while a single order is read under its own key. After a successful write,
 * claiming and rejecting store the order from the answer, the other writes on one order have it
 * read again, and all of them, batches included, mark the lists as stale.
 */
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
import type { PagedList } from '@/core/cache/pagedList';
import { mergeLoadedPages, nextPage } from '@/core/cache/pages';
import type { OnlineOrder } from './types';

const REFRESH_MS = 60_000;

/** An order that nobody accepts is a customer who waits, so the lists keep themselves up to date. */
const KEPT_FRESH = { refetchInterval: REFRESH_MS } as const;

type OnlineOrderFilters = {
  /** One or several, joined by commas. */
  status?: string | null;
  limit?: number | null;
  branchId?: string | null;
  page?: number | null;
};

/**
 * Keys are matched by their beginning: invalidating `lists()` reaches each `list(filters)` and the
 * endless lists, but no `detail`. A new kind of list has to start with `lists()` too, or it stays
 * stale after a write.
 */
export const ooKeys = {
  all: ['online-order'],
  lists: () => ['online-order', 'list'],
  list: (filters: OnlineOrderFilters) => ['online-order', 'list', filters],
  detail: (id: string) => ['online-order', 'detail', id],
} as const;

const onlineOrdersQuery = (filters: OnlineOrderFilters) =>
  queryOptions({
    queryKey: ooKeys.list(filters),
    queryFn: ({ signal }) => searchOnlineOrders(filters, signal),
    ...KEPT_FRESH,
  });

/**
 * With `enabled` false it neither loads nor polls, but still shows what the cache holds.
 */
export const useOnlineOrders = (filters: OnlineOrderFilters = {}, { enabled = true } = {}) =>
  useQuery({ ...onlineOrdersQuery(filters), enabled });

/**
 * The word 'infinite' keeps this apart from a plain list with the same filters. An endless query
 * caches an object of pages, a plain one a single page, and under a shared key one would read the
 * other's form.
 */
const infiniteOnlineOrdersQuery = (filters: OnlineOrderFilters) =>
  infiniteQueryOptions({
    queryKey: [...ooKeys.lists(), 'infinite', filters],
    // `pageParam` comes last, so it replaces a `page` among the filters. A refetch reads the
    // loaded pages again one after the other: with three loaded, each minute costs three requests.
    queryFn: ({ pageParam, signal }) => searchOnlineOrders({ ...filters, page: pageParam }, signal),
    initialPageParam: 1,
    getNextPageParam: nextPage,
    select: mergeLoadedPages,
    ...KEPT_FRESH,
  });

export const useInfiniteOnlineOrders = (filters: OnlineOrderFilters = {}, enabled = true) =>
  useInfiniteQuery({ ...infiniteOnlineOrdersQuery(filters), enabled });

/**
 * Without an id, `skipToken` keeps the query from sending anything, so a screen can call the hook
 * before it knows which order it shows.
 */
const onlineOrderQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: ooKeys.detail(id ?? ''),
    queryFn: id
      ? ({ signal }) => apiClient.get(onlineOrderPath(id), { signal }).json<OnlineOrder>()
      : skipToken,
  });

export const useOnlineOrder = (id: string | null | undefined) => useQuery(onlineOrderQuery(id));

/** By the token in a pickup code. */
export const fetchOnlineOrderByToken = (token: string) =>
  apiClient.get(onlineOrderPath('by-token', token)).json<OnlineOrder>();

/**
 * Codes are sent in capitals, so 'ab12' typed by hand looks for 'AB12'.
 */
export const lookupOnlineOrderByCode = (code: string) =>
  apiClient
    .get('online-orders/lookup-by-code', { searchParams: { code: code.toUpperCase() } })
    .json<OnlineOrder>();

const claimMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.post(onlineOrderPath(id, 'claim')).json<OnlineOrder>(),
  // The answer is the claimed order itself, so an open detail shows it without another request.
  onSuccess: (order, _id, _before, { client }) => keepAnswer(client, order),
});

/** The first half of accepting an order: nobody else can take it now. */
export const useClaimOnlineOrder = () => useMutation(claimMutation);

const convertMutation = mutationOptions({
  mutationFn: ({ id, headers }: { id: string; headers?: Record<string, string> }) =>
    apiClient.post(onlineOrderPath(id, 'convert'), { headers }).json<unknown>(),
  // The answer isn't taken for an order here, so the detail is read again instead of being
  // overwritten.
  onSuccess: (_answer, { id }, _before, { client }) => readAgain(client, id),
});

/** The second half: it becomes a sale and goes to the kitchen. */
export const useConvertOnlineOrder = () => useMutation(convertMutation);

const collectMutation = mutationOptions({
  mutationFn: ({ id, paymentMethodId }: { id: string; paymentMethodId: string }) =>
    apiClient
      .post(onlineOrderPath(id, 'collect-prepay'), { json: { paymentMethodId } })
      .json<{ posOrderId: string }>(),
  // The answer names only the new sale, not the changed online order, which therefore has to be
  // read again.
  onSuccess: (_answer, { id }, _before, { client }) => readAgain(client, id),
});

/** Charges an order that has to be paid before it is made; it becomes a sale in the same step. */
export const useCollectPrepay = () => useMutation(collectMutation);

const transferMutation = mutationOptions({
  mutationFn: ({ id }: { id: string }) =>
    apiClient.post(onlineOrderPath(id, 'confirm-transfer')).json<OnlineOrder>(),
  onSuccess: (_answer, { id }, _before, { client }) => readAgain(client, id),
});

/** Somebody has seen the customer's bank transfer arrive. */
export const useConfirmTransfer = () => useMutation(transferMutation);

const rejectMutation = mutationOptions({
  mutationFn: ({ id, reason }: { id: string; reason: string }) =>
    apiClient.post(onlineOrderPath(id, 'reject'), { json: { reason } }).json<OnlineOrder>(),
  onSuccess: (order, _input, _before, { client }) => keepAnswer(client, order),
});

export const useRejectOnlineOrder = () => useMutation(rejectMutation);

/**
 * Orders of one batch can fail one by one while the request itself succeeds. The mutation then
 * counts as successful, and the caller has to look into `failed`.
 */
type BatchResult = {
  succeeded?: { posOrderId: string }[];
  failed?: { message: string }[];
};

const batchAcceptMutation = mutationOptions({
  mutationFn: (orderIds: string[]) =>
    apiClient.post('online-orders/batch-accept', { json: { orderIds } }).json<BatchResult>(),
  onSuccess: (_result, _ids, _before, { client }) => readListsAgain(client),
});

export const useBatchAcceptOnlineOrders = () => useMutation(batchAcceptMutation);

const batchRejectMutation = mutationOptions({
  mutationFn: ({ orderIds, reason }: { orderIds: string[]; reason: string }) =>
    apiClient
      .post('online-orders/batch-reject', { json: { orderIds, reason } })
      .json<BatchResult>(),
  onSuccess: (_result, _input, _before, { client }) => readListsAgain(client),
});

export const useBatchRejectOnlineOrders = () => useMutation(batchRejectMutation);

/** Ids and tokens also come from codes and links, and must stay one part of the path. */
const onlineOrderPath = (...parts: string[]) =>
  ['online-orders', ...parts.map(encodeURIComponent)].join('/');

function searchOnlineOrders(filters: OnlineOrderFilters, signal: AbortSignal) {
  // Filters left empty are dropped: `{ status: '', limit: 20 }` sends only `limit=20`. A 0 is not
  // empty and stays.
  const filled = Object.entries(filters).filter(([, value]) => value !== '');
  return apiClient
    .get('online-orders', { searchParams: Object.fromEntries(filled), signal })
    .json<PagedList<OnlineOrder>>();
}

/**
 * Writes the detail under the id from the answer, then lets the lists catch up, since their rows
 * hold copies of the order.
 */
function keepAnswer(client: QueryClient, order: OnlineOrder) {
  client.setQueryData(ooKeys.detail(order.id), order);
  readListsAgain(client);
}

/**
 * Neither read is awaited, so the mutation ends without waiting for them. Only queries in use are
 * fetched at once; the others wait until they are next used.
 */
function readAgain(client: QueryClient, id: string) {
  void client.invalidateQueries({ queryKey: ooKeys.detail(id) });
  readListsAgain(client);
}

/** Nobody waits for it: the caller's write is done. */
function readListsAgain(client: QueryClient) {
  void client.invalidateQueries({ queryKey: ooKeys.lists() });
}
