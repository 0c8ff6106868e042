import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BranchSettings } from '@/domain/branches/types';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { knownKdsScreens, loadKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { PATIENCE_MS } from './settingsAt';

/**
 * Whether cooks can read a branch's orders on a screen. New branches have that switched on, and a shop never touches
 * it, nor makes a screen. Null where nobody can tell.
 */
export async function hasScreens(
  branchId: string | null,
  settings: BranchSettings | undefined,
): Promise<boolean | null> {
  if (settings?.kdsEnabled !== true) return false;
  const { permissions } = useCurrentUserStore.getState();
  if (!branchId || !hasPermission(permissions, 'KDS_VIEW', branchId)) return null;
  const known = knownKdsScreens(queryClient, branchId);
  const screens = known && !isOnline() ? known : await readScreens(branchId).catch(() => known);
  return screens ? activeBranchScreens(screens, branchId).length > 0 : null;
}

const readScreens = (branchId: string) =>
  withinLimit(loadKdsScreens(queryClient, branchId), { milliseconds: PATIENCE_MS });
