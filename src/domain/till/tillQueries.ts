import { type QueryClient, queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { mergePages, nextPage } from '@/core/cache/pages';
import { sessionKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { untilRead } from '@/core/cache/untilRead';
import type {
  PosSession,
  SessionExpectedCash,
  SessionPaymentBreakdown,
} from '@/domain/open-till/types';
import { countWebPayments } from '@/domain/orders/online/paidOnWeb';
import type { PosOrder } from '@/domain/orders/types';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';

const FIGURES_FRESH_MS = 30_000;
const OPEN_TILLS_FRESH_MS = 15_000;
const OPEN_ORDERS_FRESH_MS = 10_000;

/** So many tell whose till it was that took an older order, or a courier's cash. */
const TILLS_REMEMBERED = 20;
const MAX_PAGES = 10;

type Id = string | null | undefined;

const read = <Answer>(path: string, signal?: AbortSignal, searchParams?: Record<string, string>) =>
  apiClient.get(`pos-sessions${path}`, { signal, searchParams }).json<Answer>();

const pathOf = (id: string, part: string) => `/${encodeURIComponent(id)}/${part}`;

const openSessionsQuery = queryOptions({
  queryKey: [...sessionKeys.all, 'overview', 'OPEN'],
  queryFn: ({ signal }) => readOpen(signal),
  select: ({ items }) => items,
  staleTime: OPEN_TILLS_FRESH_MS,
});

/** The open tills of every branch that the user may see. */
export const useAllOpenSessions = (enabled = true) => useQuery({ ...openSessionsQuery, enabled });

/** The branch's open tills. */
export const transferTargetsQuery = queryOptions({
  queryKey: [...sessionKeys.all, 'transfer-targets'],
  queryFn: ({ signal }) => read<PosSession[]>('/transfer-targets', signal),
  staleTime: OPEN_TILLS_FRESH_MS,
});

/** The tills that can take over an order. */
export const useTransferTargets = (enabled = true) =>
  useQuery({ ...transferTargetsQuery, enabled });

/** The latest tills until there are enough, in the server's order: its list covers every branch. */
async function readLatest(
  filters: { status?: 'CLOSED' },
  isEnough: (tills: readonly PosSession[]) => boolean,
  signal?: AbortSignal,
) {
  const pages: PagedList<PosSession>[] = [];
  let number: number | undefined = 1;
  while (number && number <= MAX_PAGES && !isEnough(mergePages(pages).items)) {
    const searchParams = { ...filters, limit: '50', page: String(number) };
    const page: PagedList<PosSession> = await read('', signal, searchParams);
    pages.push(page);
    number = nextPage(page);
  }
  return mergePages(pages).items;
}

type Wanted = {
  count: number;
  /** Nobody asks for what had closed by then. */
  since?: string;
  /** So many are read, whenever they closed. */
  least?: number;
};

const readLatestOf = async (
  branchId: string,
  { count, since = '', least = 0 }: Wanted,
  filters: { status?: 'CLOSED' },
  signal: AbortSignal,
) => {
  const ofBranch = (tills: readonly PosSession[]) =>
    tills.filter(({ locationId }) => locationId === branchId);
  const isEnough = (tills: readonly PosSession[]) =>
    ofBranch(tills).length >= count ||
    (ofBranch(tills).length >= least && tills.some(({ closedAt }) => closedAt && closedAt < since));
  return ofBranch(await readLatest(filters, isEnough, signal));
};

export const sessionsQuery = (branchId: Id) =>
  queryOptions({
    queryKey: sessionKeys.list(branchId),
    queryFn: branchId
      ? ({ signal }) => readLatestOf(branchId, { count: TILLS_REMEMBERED }, {}, signal)
      : skipToken,
  });

/** The latest tills of a branch, open and closed. */
export const useSessions = (branchId: Id) => useQuery(sessionsQuery(branchId));

const closedSessionsQuery = (branchId: Id, wanted: Wanted) =>
  queryOptions({
    queryKey: [...sessionKeys.closed(branchId), wanted],
    queryFn: branchId
      ? ({ signal }) => readLatestOf(branchId, wanted, { status: 'CLOSED' }, signal)
      : skipToken,
    select: (tills) => tills.slice(0, wanted.count),
    staleTime: FIGURES_FRESH_MS,
  });

export const useClosedSessions = (branchId: Id, count = 7, since?: string, least?: number) =>
  useQuery(closedSessionsQuery(branchId, { count, since, least }));

const readOpen = (signal?: AbortSignal) =>
  read<PagedList<PosSession>>('', signal, { status: 'OPEN', limit: '100' });

export async function isSessionOpen(id: string): Promise<boolean> {
  const { items } = await readOpen();
  return items.some((session) => session.id === id);
}

/** A till that closed a moment ago, if it did. It may have been open for days. */
export async function fetchClosedSession(id: string): Promise<PosSession | undefined> {
  const find = (tills: readonly PosSession[]) => tills.find((till) => till.id === id);
  return find(await readLatest({ status: 'CLOSED' }, (tills) => find(tills) !== undefined));
}

export const expectedCashQuery = (id: Id) =>
  queryOptions({
    queryKey: sessionKeys.expectedCash(id),
    queryFn: id
      ? ({ signal }) => read<SessionExpectedCash>(pathOf(id, 'expected-cash'), signal)
      : skipToken,
    staleTime: FIGURES_FRESH_MS,
  });

export const useSessionExpectedCash = (id: Id) =>
  useQuery({ ...expectedCashQuery(id), ...untilRead });

const openOrdersQuery = (id: Id) =>
  queryOptions({
    queryKey: sessionKeys.openOrders(id),
    queryFn: id
      ? ({ signal }) =>
          read<PosOrder[]>(pathOf(id, 'open-orders'), signal).then((orders) =>
            countWebPayments(orders),
          )
      : skipToken,
    staleTime: OPEN_ORDERS_FRESH_MS,
  });

/** The unpaid orders of a till. */
export const useSessionOpenOrders = (id: Id) => useQuery({ ...openOrdersQuery(id), ...untilRead });

/** Whoever counts blind would only have to add the cash taken to the float. */
const withoutSecrets = (breakdown: SessionPaymentBreakdown): SessionPaymentBreakdown =>
  breakdown.blind
    ? { ...breakdown, items: breakdown.items.filter(({ type }) => !tenderKind(type).isCash) }
    : breakdown;

const paymentBreakdownQuery = (id: Id) =>
  queryOptions({
    queryKey: sessionKeys.paymentBreakdown(id),
    queryFn: id
      ? ({ signal }) => read<SessionPaymentBreakdown>(pathOf(id, 'payment-breakdown'), signal)
      : skipToken,
    select: withoutSecrets,
    staleTime: FIGURES_FRESH_MS,
  });

/** What a till collected. Screens pass no id for people who may not see it. */
export const useSessionPaymentBreakdown = (id: Id) =>
  useQuery({ ...paymentBreakdownQuery(id), ...untilRead });

/** Screens show both side by side, where the cash of one moment contradicts the sales of another. */
export const refreshFigures = (client: QueryClient, id: string) =>
  refresh(client, sessionKeys.expectedCash(id), sessionKeys.paymentBreakdown(id));
