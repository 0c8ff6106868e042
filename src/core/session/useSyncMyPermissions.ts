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
  const lastAnswerRef = useRef('');
  useQuery({
    queryKey: MY_PERMISSIONS_KEY,
    queryFn: async ({ client, signal }) => {
      const { permissions: known } = useCurrentUserStore.getState();
      const answer = await apiClient
        .get('auth/me/permissions', { signal })
        .json<{ permissions?: GrantMap }>();
      // One that was late may be older than what a token refresh has brought since.
      if (useCurrentUserStore.getState().permissions !== known) return answer;
      const text = hashKey([userId, answer.permissions]);
      if (takeGrants(userId, answer.permissions)) {
        // Whoever is given or loses a branch reads of it in the list to choose from.
        refresh(client, ['workspaces']);
        // A token refresh may write the same grants otherwise, or know them later.
        if (text !== lastAnswerRef.current) isUserOutdatedRef.current = true;
      }
      lastAnswerRef.current = text;
      // Who may take money goes by what somebody works as, which comes with new tokens only.
      if (isUserOutdatedRef.current) {
        // Without a right for a moment, people are sent away from its page.
        const stop = useCurrentUserStore.subscribe(() => {
          if (!signal.aborted) takeGrants(userId, answer.permissions);
        });
        const { status } = await refreshAccessToken().finally(stop);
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
 * Only a new answer changes the grants: one from the cache may be older than what a token refresh has brought since.
 * Equal grants leave the store alone, and with it every screen that depends on them. Answers whether they are others.
 */
function takeGrants(userId: string | undefined, permissions: GrantMap | undefined) {
  const { user, permissions: known } = useCurrentUserStore.getState();
  if (!permissions || user?.id !== userId) return false;
  if (hashKey([permissions]) === hashKey([known])) return false;
  useCurrentUserStore.setState({ permissions });
  return true;
}
