import type { QueryClient } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from './sessionStore';
import type { PosSession } from './types';

/**
 * What this device just learned about a branch's till. The cached answer changes, too: the next screen
 * to open would otherwise take it for news, and bring a closed till back.
 */
export async function rememberActiveTill(
  client: QueryClient,
  branchId: string,
  till: PosSession | null,
) {
  const { activeBranchId } = useCurrentUserStore.getState();
  // Meanwhile the user may have moved on to another branch.
  if (branchId === activeBranchId) useSessionStore.getState().setActiveSession(till);
  const queryKey = sessionKeys.active(branchId);
  await client.cancelQueries({ queryKey });
  client.setQueryData(queryKey, till);
}
