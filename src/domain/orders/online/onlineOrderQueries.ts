import {
  infiniteQueryOptions,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { untilRead } from '@/core/cache/untilRead';
import type { OnlineOrder } from './types';

const REFRESH_MS = 60_000;

/** An order that nobody accepts is a customer who waits, so the lists keep themselves up to date. */
const KEPT_FRESH = {
  refetchInterval: (query: Parameters<typeof untilRead.refetchInterval>[0]) =>
    untilRead.refetchInterval(query) || REFRESH_MS,
} as const;

type OnlineOrderFilters = {
  /** One or several, joined by commas. */
  status?: string | null;
  limit?: number | null;
  branchId?: string | null;
  page?: number | null;
};

export const ooKeys = {
  all: ['online-order'],
  lists: () => ['online-order', 'list'],
  list: (filters: OnlineOrderFilters) => ['online-order', 'list', filters],
  detail: (id: string) => ['online-order', 'detail', id],
} as const;

export const onlineOrdersQuery = (filters: OnlineOrderFilters) =>
  queryOptions({
    queryKey: ooKeys.list(filters),
    queryFn: ({ signal }) => searchOnlineOrders(filters, signal),
    ...KEPT_FRESH,
  });

export const useOnlineOrders = (filters: OnlineOrderFilters = {}, { enabled = true } = {}) =>
  useQuery({ ...onlineOrdersQuery(filters), enabled });

export const infiniteOnlineOrdersQuery = (filters: OnlineOrderFilters) =>
  infiniteQueryOptions({
    queryKey: [...ooKeys.lists(), 'infinite', filters],
    ...loadsOn((page, signal) => searchOnlineOrders({ ...filters, page }, signal)),
    // All its pages are read again, also while it lies below another screen: with ten of them, two megabytes.
    refetchInterval: (query) =>
      untilRead.refetchInterval(query) || REFRESH_MS * (query.state.data?.pages.length || 1),
  });

export const useInfiniteOnlineOrders = (filters: OnlineOrderFilters = {}, enabled = true) =>
  useInfiniteQuery({ ...infiniteOnlineOrdersQuery(filters), enabled });

const WAITING = 'PENDING';

export const waitingOnlineOrdersQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: [...ooKeys.lists(), 'waiting', { status: WAITING, branchId }],
    queryFn: branchId
      ? ({ signal }) =>
          fetchAllPages<OnlineOrder>('online-orders', { status: WAITING, branchId }, signal)
      : skipToken,
    select: ({ items }) => items,
    ...KEPT_FRESH,
  });

/** All that nobody has accepted yet. Among the latest orders of any status, an older one would be missed. */
export const useWaitingOnlineOrders = (branchId: string | null, enabled = true) =>
  useQuery({ ...waitingOnlineOrdersQuery(branchId), enabled });

export const onlineOrderQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: ooKeys.detail(id ?? ''),
    queryFn: id ? ({ signal }) => fetchOnlineOrder(id, signal) : skipToken,
    // An event may have been missed: what was read a moment ago may be accepted by now.
    staleTime: 0,
  });

export const useOnlineOrder = (id: string | null | undefined) =>
  useQuery({ ...onlineOrderQuery(id), ...untilRead });

export const fetchOnlineOrder = (
  id: string,
  signal?: AbortSignal,
  headers?: Record<string, string>,
) => apiClient.get(onlineOrderPath(id), { signal, headers }).json<OnlineOrder>();

/** By the token in a pickup code. */
export const fetchOnlineOrderByToken = (token: string) =>
  apiClient.get(onlineOrderPath('by-token', token)).json<OnlineOrder>();

/** Ids and tokens also come from codes and links, and must stay one part of the path. */
export const onlineOrderPath = (...parts: string[]) =>
  ['online-orders', ...parts.map(encodeURIComponent)].join('/');

function searchOnlineOrders(filters: OnlineOrderFilters, signal: AbortSignal) {
  const filled = Object.entries(filters).filter(([, value]) => value !== '');
  return apiClient
    .get('online-orders', { searchParams: Object.fromEntries(filled), signal })
    .json<PagedList<OnlineOrder>>();
}

/** By the short code on the customer's slip. */
export const lookupOnlineOrderByCode = (code: string) =>
  apiClient
    .get('online-orders/lookup-by-code', { searchParams: { code: code.toUpperCase() } })
    .json<OnlineOrder>();
