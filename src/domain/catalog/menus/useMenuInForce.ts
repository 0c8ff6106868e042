import { useSyncExternalStore } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { subscribeToClock } from '@/domain/live/clock/sharedClock';
import { ACTIVE_MENU_MAX_AGE_MS } from './menuFilter';
import { useActiveMenu } from './menuQueries';

/** The menu in force here. */
export function useMenuInForce() {
  const { data, dataUpdatedAt, isFetching } = useActiveMenu(useCurrentBranchId());
  const isStale = useIsStale(dataUpdatedAt);
  return {
    /** Null while everything is sold, and when nobody has told for too long. */
    menuId: isStale ? null : (data?.menuId ?? null),
    /** Nobody has told, or not for too long, and the service is being asked. */
    isComing: isFetching && (isStale || !data),
  };
}

/** Notices by itself when an answer has grown too old, also on a device that has slept: timers stand still then. */
const useIsStale = (updatedAt: number) =>
  useSyncExternalStore(
    subscribeToClock,
    () => updatedAt > 0 && updatedAt + ACTIVE_MENU_MAX_AGE_MS < Date.now(),
  );
