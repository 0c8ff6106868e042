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
import { asPage, loadsOn } from '@/core/cache/pages';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { isServiceDown } from '@/core/errors/failedWrite';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { takeStep } from '@/core/writes/takeStep';
import { LIST_PAGE_LIMIT } from '@/ui';
import { type BreakType, findOpenBreak, findOwnShift, type StaffShift } from './staffShift';

const FRESH_MS = 15_000;

type ShiftFilters = {
  locationId?: string;
  /** Those of every branch. */
  all?: boolean;
};

type Place = { page: number; limit: number };

export const ssKeys = {
  all: ['staff-shift'],
  list: (filters: ShiftFilters & Partial<Place>) => ['staff-shift', 'list', filters],
  detail: (id: string | null | undefined) => ['staff-shift', id],
} as const;

type ShiftsAnswer = { items: StaffShift[]; total?: number; meta?: PagedList<StaffShift>['meta'] };

async function fetchShifts(
  { locationId, all, page, limit }: ShiftFilters & Place,
  signal: AbortSignal,
): Promise<PagedList<StaffShift>> {
  const searchParams = {
    locationId: locationId || undefined,
    all: all || undefined,
    page,
    limit,
  };
  const answer = await apiClient.get('staff-shifts', { searchParams, signal }).json<ShiftsAnswer>();
  return asPage(answer, page, limit);
}

/** Since the phone was laid aside, people have come and gone. */
const FRESH = { staleTime: FRESH_MS, refetchOnWindowFocus: true } as const;

const shiftsQuery = (filters: ShiftFilters) =>
  infiniteQueryOptions({
    queryKey: [...ssKeys.list(filters), 'pages'],
    ...loadsOn((page, signal) => fetchShifts({ ...filters, page, limit: LIST_PAGE_LIMIT }, signal)),
    ...FRESH,
  });

/** In the server's order: the own open shift comes first. */
export const useStaffShifts = (filters: ShiftFilters = {}) =>
  useInfiniteQuery(shiftsQuery(filters));

const shiftPath = (...parts: string[]) =>
  ['staff-shifts', ...parts.map(encodeURIComponent)].join('/');

const LATEST = { page: 1, limit: 50 };

/** Nobody can tell from outside at which end of a long list the latest are. */
async function fetchLatest(signal: AbortSignal): Promise<PagedList<StaffShift>> {
  const first = await fetchShifts(LATEST, signal);
  const { items, meta } = first;
  const lastPage = Math.ceil(meta.total / items.length);
  const [earlier, later] = [items[0], items.at(-1)];
  if (!earlier || !later || lastPage < 2 || earlier.clockedInAt >= later.clockedInAt) return first;
  // The last page may have a single one.
  const pages = [lastPage, lastPage - 1]
    .filter((page) => page > 1)
    .map((page) => fetchShifts({ ...LATEST, page }, signal));
  const latest = (await Promise.all(pages)).flatMap((page) => [...page.items].reverse());
  // Its first row may be the own open shift, from days ago.
  return { items: [...items, ...latest], meta };
}

const latestShiftsQuery = queryOptions({
  queryKey: ssKeys.list(LATEST),
  queryFn: ({ signal }) => fetchLatest(signal),
  ...FRESH,
});

/** The latest shifts that the signed-in person sees, among them the own open one. */
export const useLatestShifts = () => useQuery(latestShiftsQuery);

async function readOwnShift(client: QueryClient) {
  const { items } = await readNow(client, latestShiftsQuery);
  return findOwnShift(items, useCurrentUserStore.getState().user);
}

type Context = { client: QueryClient };

/** What every step at the clock ends with: its buttons wait until the screens show the new state. */
const endings = {
  onSuccess: (_answer: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    client.invalidateQueries({ queryKey: ssKeys.all }),
  // People hear of the failure at once: each step can be taken again without being done twice.
  onError: (_error: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    refresh(client, ssKeys.all),
};

type ShiftStep = {
  client: QueryClient;
  path: string;
  json?: object;
  /** Whether one's own shift, if there is any, is as the step leaves it. */
  isDone: (shift: StaffShift | undefined) => boolean;
};

const takeShiftStep = ({ client, path, json = {}, isDone }: ShiftStep) =>
  takeStep({
    send: () => apiClient.post(path, { json }),
    read: async () => ({ shift: await readOwnShift(client) }),
    isDone: ({ shift }) => isDone(shift),
  });

/** Nobody works two shifts at once, also who clocked in on another device. */
async function clockIn(client: QueryClient, locationId: string) {
  const isHere = (shift: StaffShift | undefined) =>
    Boolean(shift) && (shift?.locationId ?? locationId) === locationId;
  const isAtWork = await readOwnShift(client)
    .then(isHere)
    .catch((failure) => {
      if (isServiceDown(failure)) throw failure;
      // A list that can't be read keeps nobody from working.
      return false;
    });
  if (isAtWork) return;
  await takeShiftStep({
    client,
    path: 'staff-shifts/clock-in',
    json: { locationId },
    isDone: isHere,
  });
}

const clockInMutation = mutationOptions({
  mutationFn: (input: { locationId: string }, { client }) =>
    keepBranchFor(clockIn(client, input.locationId)),
  ...endings,
});

export const useClockIn = () => useMutation(clockInMutation);

const clockOutMutation = mutationOptions({
  mutationFn: (input: object | undefined, { client }) =>
    takeShiftStep({
      client,
      path: 'staff-shifts/clock-out',
      json: input,
      isDone: (shift) => !shift,
    }),
  ...endings,
});

export const useClockOut = () => useMutation(clockOutMutation);

const startBreakMutation = mutationOptions({
  mutationFn: ({ shiftId, type }: { shiftId: string; type: BreakType }, { client }) =>
    takeShiftStep({
      client,
      path: shiftPath(shiftId, 'breaks', 'start'),
      json: { type },
      isDone: (shift) => Boolean(findOpenBreak(shift)),
    }),
  ...endings,
});

export const useStartBreak = () => useMutation(startBreakMutation);

const endBreakMutation = mutationOptions({
  mutationFn: ({ shiftId, breakId }: { shiftId: string; breakId: string }, { client }) =>
    takeShiftStep({
      client,
      path: shiftPath(shiftId, 'breaks', breakId, 'end'),
      isDone: (shift) => findOpenBreak(shift)?.id !== breakId,
    }),
  ...endings,
});

export const useEndBreak = () => useMutation(endBreakMutation);

/* The rest of what the service offers here. No screen uses it yet. */

const shiftQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: ssKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(shiftPath(id), { signal }).json<StaffShift>()
      : skipToken,
  });

export const useStaffShift = (id: string | null | undefined) => useQuery(shiftQuery(id));
