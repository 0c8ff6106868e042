import { queryClient } from '@/core/cache/queryClient';
import { businessDateAt } from '@/core/dates/calendarDate';
import { serviceNow } from '@/core/dates/serviceClock';
import { knownBranchSettings } from './branchQueries';
import { knownBranchZone } from './branchZone';
import { dayStartHour } from './dayStartHour';

/** The business day "YYYY-MM-DD" that a branch is in. Screens ask `useBusinessDay`. */
export const businessDayNow = (branchId: string | null): string =>
  businessDateAt(
    serviceNow(),
    dayStartHour(knownBranchSettings(queryClient, branchId)),
    knownBranchZone(branchId),
  );
