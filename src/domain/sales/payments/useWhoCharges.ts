/*
 * Gathers the user, the branch's settings and the till, and returns a function that hands them to
 * whoCharges with a charge, so one render can ask about several.
 */
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import { type Charge, whoCharges } from './whoCharges';

/** The rules for whoever works here. */
export function useWhoCharges() {
  const user = useCurrentUser();
  const branchId = useCurrentBranchId();
  const mayCharge = useCan('POS_CREATE_ORDER');
  const settings = useBranchSettings(branchId).data;
  const till = useActiveSession(branchId).data;
  // A till that is still undefined stays so: whoCharges takes only null for a closed one.
  const seller = { id: user?.id, userType: user?.userType, mayCharge, settings, till };
  return (charge: Charge) => whoCharges(seller, charge);
}
