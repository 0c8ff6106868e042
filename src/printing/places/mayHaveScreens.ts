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
 * Whether cooks may read a branch's orders on a screen. New branches have that switched on, and a shop never touches
 * it, nor makes a screen. Where nobody can tell, there may be one: no cook must miss a dish.
 */
export async function mayHaveScreens(
  branchId: string | null,
  settings: BranchSettings | undefined,
): Promise<boolean> {
  if (settings?.kdsEnabled !== true) return false;
  const { permissions } = useCurrentUserStore.getState();
  if (!branchId || !hasPermission(permissions, 'KDS_VIEW', branchId)) return true;
  const known = knownKdsScreens(queryClient, branchId);
  const screens = known && !isOnline() ? known : await readScreens(branchId).catch(() => known);
  return !screens || activeBranchScreens(screens, branchId).length > 0;
}

const readScreens = (branchId: string) =>
  withinLimit(loadKdsScreens(queryClient, branchId), { milliseconds: PATIENCE_MS });
