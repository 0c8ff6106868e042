import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchZone } from '@/domain/branches/branchZone';
import type { StaffShift } from '@/domain/people/shifts/staffShift';

/** By whose clocks it was worked: the list also has a person's own shifts at other branches. */
export function useShiftZone({ locationId }: Partial<Pick<StaffShift, 'locationId'>> = {}): string {
  const branchId = useCurrentBranchId();
  return useBranchZone(locationId ?? branchId);
}
