/*
 * Gathers what is known of the person at work into the `Seller` that `whoCharges` declares.
 */
import { queryClient } from '@/core/cache/queryClient';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';
import type { Seller } from './whoCharges';

/** Whoever works on this device, as far as it knows. */
export function sellerNow(): Seller {
  // `getState` reads the store once without subscribing, so the result is a snapshot: call this
  // again after a change. `till` is undefined as long as no session is cached.
  const { user, permissions, activeBranchId } = useCurrentUserStore.getState();
  return {
    id: user?.id,
    userType: user?.userType,
    mayCharge: hasPermission(permissions, 'POS_CREATE_ORDER', activeBranchId),
    settings: knownBranchSettings(queryClient, activeBranchId),
    till: queryClient.getQueryData(activeSessionQuery(activeBranchId).queryKey),
  };
}
