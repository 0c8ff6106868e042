import { queryClient } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { loadBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { activeBranchScreens } from './activeBranchScreens';
import { kdsBoardQuery } from './kdsBoardQueries';
import { loadKdsScreens } from './kdsScreenQueries';
import type { KdsItem } from './types';

/** What each screen of a branch shows at this moment. Null where there may be some, and nobody here can read them. */
export async function readBoards(branchId: string): Promise<KdsItem[][] | null> {
  const settings = await loadBranchSettings(queryClient, branchId);
  if (!isSwitchedOn(settings, 'kdsEnabled')) return [];
  const { permissions } = useCurrentUserStore.getState();
  if (!hasPermission(permissions, 'KDS_VIEW', branchId)) return null;
  const screens = await loadKdsScreens(queryClient, branchId);
  return Promise.all(
    activeBranchScreens(screens, branchId).map(({ id }) => readNow(queryClient, kdsBoardQuery(id))),
  );
}
