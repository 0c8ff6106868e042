import { addDays } from '@/core/dates/calendarDate';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { PosSession } from '@/domain/open-till/types';
import { useClosedSessions } from '@/domain/till/tillQueries';

const LEAST = 5;
/** More than any branch closes in two days. */
const MOST = 100;

/** The latest tills that closed: for whoever answers for all of them, at least those of today and yesterday. */
export function useLatestClosings(branchId: string, seesAll: boolean): readonly PosSession[] {
  const dayOf = useBusinessDay();
  const yesterday = addDays(dayOf(useMinute()), -1);
  // A day more than it takes, as these are times of UTC.
  const since = seesAll ? addDays(yesterday, -1) : undefined;
  const { data = [] } = useClosedSessions(branchId, seesAll ? MOST : LEAST, since, LEAST);
  return data.filter(
    ({ closedAt }, index) =>
      index < LEAST || (closedAt && dayOf(Date.parse(closedAt)) >= yesterday),
  );
}
