import { useEffect, useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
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

const restOf = (updatedAt: number) => updatedAt + ACTIVE_MENU_MAX_AGE_MS - Date.now();

/** Notices by itself when an answer has grown too old, as one kept on the device may be at the start. */
function useIsStale(updatedAt: number) {
  const [staleAnswer, setStaleAnswer] = useState(() => (restOf(updatedAt) < 0 ? updatedAt : 0));
  useEffect(() => {
    if (updatedAt === 0) return;
    const timer = setTimeout(() => setStaleAnswer(updatedAt), restOf(updatedAt));
    return () => clearTimeout(timer);
  }, [updatedAt]);
  return updatedAt > 0 && staleAnswer === updatedAt;
}
