import { hashKey, useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import { apiClient, refreshAccessToken } from '@/core/api/apiClient';
import { refresh } from '@/core/cache/refresh';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from './currentUserStore';

const POLL_INTERVAL_MS = 60_000;

/** Invalidating it has the signed-in user's grants read again. */
export const MY_PERMISSIONS_KEY = ['auth', 'me', 'permissions'];

/** Follows what the server grants the signed-in user while they work. */
export function useSyncMyPermissions() {
  const userId = useCurrentUserStore((state) => state.user?.id);
  const isUserOutdatedRef = useRef(false);
  useQuery({
    queryKey: MY_PERMISSIONS_KEY,
    queryFn: async ({ client, signal }) => {
      const { permissions: known } = useCurrentUserStore.getState();
      const answer = await apiClient
        .get('auth/me/permissions', { signal })
        .json<{ permissions?: GrantMap }>();
      // Whoever is given or loses a branch reads of it in the list to choose from.
      if (takeGrants(userId, known, answer.permissions)) {
        refresh(client, ['workspaces']);
        isUserOutdatedRef.current = true;
      }
      // Who may take money goes by what somebody works as, which comes with new tokens only.
      if (isUserOutdatedRef.current) {
        const { status } = await refreshAccessToken();
        isUserOutdatedRef.current = status === 'transient';
      }
      return answer;
    },
    enabled: Boolean(userId),
    staleTime: 0,
    refetchInterval: POLL_INTERVAL_MS,
    refetchOnWindowFocus: true,
  });
}

/**
 * Only a new answer changes the grants: one from the cache, or one that was late, may be older than what a token
 * refresh has brought since. Equal grants leave the store alone, and with it every screen that depends on them.
 * Answers whether they are others.
 */
function takeGrants(
  userId: string | undefined,
  known: GrantMap,
  permissions: GrantMap | undefined,
) {
  const { user, permissions: latest } = useCurrentUserStore.getState();
  if (!permissions || user?.id !== userId || latest !== known) return false;
  if (hashKey([permissions]) === hashKey([known])) return false;
  useCurrentUserStore.setState({ permissions });
  return true;
}
