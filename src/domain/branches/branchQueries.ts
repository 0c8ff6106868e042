/*
 * Reads and writes branches, their settings and the user's workspaces through one query cache.
 * Each query is defined once and serves hooks, loaders and plain cache reads alike, so they share
 * keys and never hold separate copies. Writes go the other way: they store what is known to have
 * changed, then have the affected keys read again. Where a write alters what the session's tokens
 * carry, the access token is renewed as part of it.
 */
import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQueries,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, refreshAccessToken } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { branchKeys, onlineConfigKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { mayBeDone } from '@/core/errors/failedWrite';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { changeFields } from '@/core/writes/changeFields';
import { restoreRecord } from '@/core/writes/deleteRecord';
import { deletion } from '@/core/writes/deletion';
import { type RecordWrites, recordWrites } from '@/core/writes/recordWrites';
import { useCreation } from '@/core/writes/useCreation';
import { noteBranchName } from './branchNames';
import type { Branch, BranchSettings, WorkspaceBranch } from './types';

const BRANCHES_FRESH_MS = 5 * 60_000;
const WORKSPACES_FRESH_MS = 30_000;
const EMPTY_POLL_MS = 5_000;

/**
 * A missing or empty id is allowed everywhere this is used: the query then gets skipToken and
 * sends nothing, so hooks can be called before a branch is known.
 */
type Id = string | null | undefined;

type BranchInput = Pick<Branch, 'name'> & Partial<Omit<Branch, 'id'>>;

type BranchFilters = {
  isActive?: boolean;
  isOpen?: boolean;
  parentLocationId?: string;
};

/**
 * The id is encoded so that it stays one path segment: "a/b" with "settings" gives
 * "branches/a%2Fb/settings".
 */
const branchPath = (id: string, action?: string) =>
  `branches/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

/**
 * The filters are part of the key, so each combination is cached on its own, and all of them lie
 * under the lists that writes refresh.
 */
const branchesQuery = (filters: BranchFilters) =>
  queryOptions({
    queryKey: branchKeys.list(filters),
    // Gathers the pages into one list, so readers never deal with paging. The signal goes along to
    // each request and ends the walk when the query is cancelled.
    queryFn: ({ signal }) =>
      collectPages((page, limit) => searchBranches({ ...filters, page, limit }, signal)),
    staleTime: BRANCHES_FRESH_MS,
  });

export const useBranches = (filters: BranchFilters = {}, enabled = true) =>
  useQuery({ ...branchesQuery(filters), enabled });

/** All of them, also those that are closed for now. */
export const loadBranches = (client: QueryClient) =>
  client.fetchQuery({ ...branchesQuery({}), retry: false });

type Place = { page: number; limit: number };

function searchBranches(filters: BranchFilters & Place, signal: AbortSignal) {
  const { page, limit, isActive, isOpen, parentLocationId } = filters;
  // An empty parent id becomes undefined. The flags are passed as they are, since the same
  // treatment would turn isOpen: false into no filter.
  const searchParams = {
    page,
    limit,
    isActive,
    isOpen,
    parentLocationId: parentLocationId || undefined,
  };
  return apiClient.get('branches', { searchParams, signal }).json<PagedList<Branch>>();
}

export const branchQuery = (id: Id) =>
  queryOptions({
    queryKey: branchKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(branchPath(id), { signal }).json<Branch>()
      : skipToken,
  });

/**
 * Looks only into the cache: it sends nothing, doesn't follow later changes, and gives undefined
 * until the branch has been read.
 */
export const knownBranch = (client: QueryClient, id: Id) =>
  client.getQueryData(branchQuery(id).queryKey);

export const useBranch = (id: Id) => useQuery(branchQuery(id));

const branchSettingsQuery = (id: Id) =>
  queryOptions({
    queryKey: branchKeys.settings(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(branchPath(id, 'settings'), { signal }).json<BranchSettings>()
      : skipToken,
    staleTime: BRANCHES_FRESH_MS,
  });

export const useBranchSettings = (id: Id) => useQuery(branchSettingsQuery(id));

/** In the order of the ids. */
export const useSettingsOf = (ids: readonly string[]) =>
  useQueries({ queries: ids.map(branchSettingsQuery) });

export const knownBranchSettings = (client: QueryClient, id: Id) =>
  client.getQueryData(branchSettingsQuery(id).queryKey);

/** What is known already, unless that is old. */
export const loadBranchSettings = (client: QueryClient, id: Id, staleTime = BRANCHES_FRESH_MS) =>
  client.fetchQuery({ ...branchSettingsQuery(id), staleTime, retry: false });

/** As they are at this moment, for a write that names more than what was changed. */
export const readBranch = (client: QueryClient, id: string) => readNow(client, branchQuery(id));

export const readBranchSettings = (client: QueryClient, id: string) =>
  readNow(client, branchSettingsQuery(id));

type WorkspaceOptions = {
  enabled?: boolean;
  /** Asks again while the user has no branch, until somebody assigns one. */
  pollWhenEmpty?: boolean;
};

const myWorkspacesQuery = queryOptions({
  queryKey: ['workspaces', 'me'],
  queryFn: ({ signal }) =>
    apiClient
      .get('auth/me/workspaces', { signal })
      .json<{ items: WorkspaceBranch[] }>()
      .then((answer) => {
        // Every answer also leaves the names on the device, where they can be looked up for
        // branches that a later user doesn't work in.
        for (const { branchId, branchName } of answer.items) noteBranchName(branchId, branchName);
        return answer;
      }),
  staleTime: WORKSPACES_FRESH_MS,
});

export const useMyWorkspaces = ({ enabled = true, pollWhenEmpty = false }: WorkspaceOptions = {}) =>
  useQuery({
    ...myWorkspacesQuery,
    enabled,
    // Before the first answer the length is undefined, not 0, so nothing is polled yet. With an
    // empty list it asks every 5000 ms, and the first branch that appears makes this false, which
    // ends the polling.
    refetchInterval: ({ state }) =>
      pollWhenEmpty && state.data?.items.length === 0 && EMPTY_POLL_MS,
  });

/** What tells a branch from the user's others. Nothing where there is no other one. */
export function nameAmongBranches(client: QueryClient, id: string) {
  // Reads the cache only, so the name is also undefined while the workspaces haven't been read.
  const { items = [] } = client.getQueryData(myWorkspacesQuery.queryKey) ?? {};
  return items.length > 1 ? items.find(({ branchId }) => branchId === id)?.branchName : undefined;
}

/**
 * The shared basis of the writes below. Its families include the workspaces, because a new or
 * renamed branch shows up there as well.
 */
const plainWrites = recordWrites<Branch, BranchInput>({
  path: 'branches',
  list: branchesQuery({}),
  knownBy: ['name'],
  families: [branchKeys.all, myWorkspacesQuery.queryKey],
});

const restoreMutation = mutationOptions({
  mutationFn: (id: string) =>
    // The server refuses requests that name a deleted branch, also the one that would restore it.
    restoreRecord(branchPath(id), () => apiClient.patch(branchPath(id, 'restore'))),
  onSuccess: (_branch, _id, _before, { client }) =>
    refresh(client, branchKeys.lists(), myWorkspacesQuery.queryKey),
});

/**
 * Each write spreads the plain one and then sets its own onSuccess, which replaces the plain
 * handler. Create and change therefore call it themselves; remove does its own refreshing instead.
 */
export const branchWrites: RecordWrites<Branch, BranchInput> = {
  create: {
    ...plainWrites.create,
    // TanStack Query awaits this promise, so the creation counts as finished only when the new
    // token is there, and callers may enter the branch right after it. A failed renewal rejects
    // the creation, though the branch exists by then.
    async onSuccess(...answer) {
      await plainWrites.create.onSuccess?.(...answer);
      // Permissions may name single branches: without new ones, the new branch would refuse its creator.
      await refreshAccessToken();
    },
  },
  change: {
    ...plainWrites.change,
    onSuccess(branch, change, before, context) {
      // Puts the answer into the detail entry at once, so an open screen doesn't show the old
      // values until the next reading.
      context.client.setQueryData(branchQuery(branch.id).queryKey, branch);
      return plainWrites.change.onSuccess?.(branch, change, before, context);
    },
  },
  /** Whoever worked in it is asked for another one. */
  remove: deletion({
    remove: {
      ...plainWrites.remove,
      onSuccess(_answer, id, _before, { client }) {
        // In the active branch, leaving it takes the place of refreshing the lists. Elsewhere the
        // user stays where they are and only the lists are read again.
        if (id === useCurrentUserStore.getState().activeBranchId) void changeBranch(null);
        else refresh(client, branchKeys.lists(), myWorkspacesQuery.queryKey);
      },
    },
    restore: restoreMutation,
    deletedText: 'Sucursal eliminada',
    restoredText: 'Sucursal restaurada',
  }),
};

export const useCreateBranch = () => useCreation(branchWrites.create);

export const useUpdateBranch = () => useMutation(branchWrites.change);

const updateSettingsMutation = mutationOptions({
  // The branch id is split off for the path, so only the settings that changed go into the body.
  mutationFn: ({ branchId, ...changes }: BranchSettings & { branchId: string }) =>
    changeFields<BranchSettings>(branchPath(branchId, 'settings'), changes),
  // Lays the changes over the cached settings: with kdsEnabled: false, just that field differs and
  // the others stay. Where nothing is cached, the updater returns undefined and the cache is left
  // alone, as a few fields would pass for complete settings.
  async onSuccess(_settings, { branchId, ...changes }, _before, { client }) {
    client.setQueryData(
      branchSettingsQuery(branchId).queryKey,
      (known) => known && { ...known, ...changes },
    );
    // The online configuration of the branch is read again too, along with the settings
    // themselves.
    refresh(client, branchKeys.settings(branchId), onlineConfigKeys.detail(branchId));
    // Tills compute with the tax modes that come with the session's tokens.
    if (changes.taxMode) await refreshAccessToken();
  },
  // A write can fail for the client and still have reached the server. Only then are the settings
  // read again; nothing was put into the cache beforehand that would need undoing.
  onError(error, { branchId }, _before, { client }) {
    if (mayBeDone(error)) refresh(client, branchKeys.settings(branchId));
  },
});

export const useUpdateBranchSettings = () => useMutation(updateSettingsMutation);
