/*
 * Fetches the followers of a scope and caches them for the signed-in user's business and active
 * branch.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { customerKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Accounts that customers activated at the branch, or people who follow the business. */
export type FollowerScope = 'branch' | 'store';

export type Follower = {
  customerId: string;
  name: string | null;
  email: string;
  since: string;
};

type Followers = {
  total: number;
  /** The latest ones. */
  items: Follower[];
};

/**
 * For one minute a cached answer counts as fresh and isn't fetched again on mount.
 */
const FRESH_MS = 60_000;
const PATHS = { branch: 'customers/branch-followers', store: 'customers/followers' } as const;

/**
 * Tenant and branch are part of the key though the path doesn't carry them, so switching branch
 * can't show the previous branch's cached list.
 */
const followersQuery = (scope: FollowerScope, tenantId?: string, branchId?: string | null) =>
  queryOptions({
    queryKey: [...customerKeys.all, 'followers', tenantId, branchId, scope],
    queryFn: ({ signal }) => apiClient.get(PATHS[scope], { signal }).json<Followers>(),
    staleTime: FRESH_MS,
  });

export function useFollowers(scope: FollowerScope) {
  const tenantId = useCurrentUserStore((state) => state.user?.tenantId);
  const branchId = useCurrentUserStore((state) => state.activeBranchId);
  return useQuery(followersQuery(scope, tenantId, branchId));
}
