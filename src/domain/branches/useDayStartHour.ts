import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from './branchQueries';
import { dayStartHour } from './dayStartHour';

/** When the days of the active branch begin. */
export const useDayStartHour = () => dayStartHour(useBranchSettings(useCurrentBranchId()).data);
