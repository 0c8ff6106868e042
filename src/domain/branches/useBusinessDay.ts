import { businessDateAt } from '@/core/dates/calendarDate';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from './branchQueries';
import { useBranchZone } from './branchZone';
import { dayStartHour } from './dayStartHour';

/** Answers the business day "YYYY-MM-DD" of an instant in the active branch. */
export function useBusinessDay(): (instant: number) => string {
  const branchId = useCurrentBranchId();
  const startHour = dayStartHour(useBranchSettings(branchId).data);
  const zone = useBranchZone(branchId);
  return (instant) => businessDateAt(instant, startHour, zone);
}
