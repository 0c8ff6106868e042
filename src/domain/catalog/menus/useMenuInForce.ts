import { useEffect, useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { ACTIVE_MENU_MAX_AGE_MS } from './menuFilter';
import { useActiveMenu } from './menuQueries';

/** The id of the menu in force here. Null while everything is sold, and when nobody has told for too long. */
export function useMenuInForce(): string | null {
  const inForce = useActiveMenu(useCurrentBranchId());
  const isStale = useIsStale(inForce.dataUpdatedAt);
  return isStale ? null : (inForce.data?.menuId ?? null);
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
