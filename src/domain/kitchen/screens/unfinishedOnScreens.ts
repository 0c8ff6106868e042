import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { loadBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PosOrder } from '@/domain/orders/types';
import { activeBranchScreens } from './activeBranchScreens';
import { kdsBoardQuery } from './kdsBoardQueries';
import { loadKdsScreens } from './kdsScreenQueries';

/** A waiter stands there with the plates. */
const LOOK_MS = 3000;

type Asked = Pick<PosOrder, 'id' | 'locationId'>;

/** See `unfinishedDishes`. */
export const unfinishedOnScreens = (order: Asked): Promise<ReadonlySet<string> | null> =>
  withinLimit(readScreens(order), { milliseconds: LOOK_MS }).catch(() => null);

async function readScreens({ id, locationId }: Asked) {
  const settings = await loadBranchSettings(queryClient, locationId);
  if (!isSwitchedOn(settings, 'kdsEnabled')) return new Set<string>();
  const { permissions } = useCurrentUserStore.getState();
  if (!hasPermission(permissions, 'KDS_VIEW', locationId)) return null;
  const screens = await loadKdsScreens(queryClient, locationId);
  const boards = await Promise.all(
    activeBranchScreens(screens, locationId).map((screen) =>
      readNow(queryClient, kdsBoardQuery(screen.id)),
    ),
  );
  const lines = boards.flat().filter(({ orderId }) => orderId === id);
  // Where nobody touches the screens, they tell nothing of what is ready.
  const isBegun = lines.some(({ kdsStatus }) => kdsStatus !== 'PENDING');
  const unfinished = isBegun ? lines.filter(({ kdsStatus }) => kdsStatus !== 'READY') : [];
  return new Set(unfinished.map((line) => line.id));
}
