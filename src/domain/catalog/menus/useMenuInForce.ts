import { useSyncExternalStore } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { subscribeToClock } from '@/domain/live/clock/sharedClock';
import { ACTIVE_MENU_MAX_AGE_MS } from './menuFilter';
import { useActiveMenu } from './menuQueries';

/** The menu in force here. */
export function useMenuInForce() {
  const menu = useActiveMenu(useCurrentBranchId());
  const isStale = useIsStale(menu.dataUpdatedAt);
  const isUnknown = isStale || !menu.data;
  return {
    /** Null while everything is sold, and when nobody has told for too long. */
    menuId: isStale ? null : (menu.data?.menuId ?? null),
    /** Nobody has told, or not for too long, and the service is being asked. */
    isComing: isUnknown && menu.isFetching,
  };
}

/** Notices by itself when an answer has grown too old, also on a device that has slept: timers stand still then. */
const useIsStale = (updatedAt: number) =>
  useSyncExternalStore(
    subscribeToClock,
    () => updatedAt > 0 && updatedAt + ACTIVE_MENU_MAX_AGE_MS < Date.now(),
  );
