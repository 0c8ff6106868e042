import type { QueryClient } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';

/** What happened to the till last takes the place of what was said before. */
export const TILL_NOTICE = 'till';

/** Whether the user is still there: an answer may come after they moved on to another branch. */
export const isActiveBranch = (branchId: string) =>
  useCurrentUserStore.getState().activeBranchId === branchId;

/**
 * What this device just learned about a branch's till. The cached answer changes, too: the next screen
 * to open would otherwise take it for news, and bring a closed till back.
 */
export async function rememberActiveTill(
  client: QueryClient,
  branchId: string,
  till: PosSession | null,
) {
  if (isActiveBranch(branchId)) useSessionStore.getState().setActiveSession(till);
  const queryKey = sessionKeys.active(branchId);
  await client.cancelQueries({ queryKey });
  client.setQueryData(queryKey, till);
}
