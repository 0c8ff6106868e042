import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { lateCode, subscribeToLateCode } from '@/platform/screenCode/lateCode';

/** By then the first screen is there, with what it asks for. */
const DELAY_MS = 5000;
/**
 * Whoever looks into one branch after another, and sells nothing there, would have a whole menu read in each. Whoever
 * came to sell may have a network for a few minutes only, and then none of the dishes with sizes or options.
 */
const SETTLED_MS = 60_000;

const code = lateCode(async () => (await import('./readAhead')).readAhead);

/** Makes the device of whoever sells ready for an outage, whatever screen is open. */
export function useReadAhead() {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const canSell = useCan('POS_CREATE_ORDER');
  const readAhead = useSyncExternalStore(subscribeToLateCode, code.get, code.get);
  useEffect(() => {
    const timer = setTimeout(code.fetch, DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  const isSelling = useActiveOrderStore((cart) => cart.items.length > 0);
  const [place, setPlace] = useState({ branchId, isSettled: true });
  // Whoever has just signed in had no branch before.
  if (place.branchId !== branchId) setPlace({ branchId, isSettled: place.branchId === null });
  else if (isSelling && !place.isSettled) setPlace({ branchId, isSettled: true });
  const leavesMenu = !place.isSettled;
  useEffect(() => {
    if (!leavesMenu) return;
    const timer = setTimeout(() => setPlace({ branchId, isSettled: true }), SETTLED_MS);
    return () => clearTimeout(timer);
  }, [branchId, leavesMenu]);
  useEffect(() => {
    if (!readAhead || !branchId || !canSell) return;
    const stay = new AbortController();
    void readAhead(client, branchId, stay.signal, { leavesMenu });
    return () => stay.abort();
  }, [client, branchId, canSell, readAhead, leavesMenu]);
}
