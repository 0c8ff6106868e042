import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { whoCharges } from './whoCharges';

/** The rule for whoever works here, by the amount. */
export function useWhoCharges() {
  const userType = useCurrentUser()?.userType;
  const settings = useBranchSettings(useCurrentBranchId()).data;
  return (amount: number) => whoCharges({ userType, settings }, amount);
}
