import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { isClosingUnchecked } from '@/domain/till/isClosingUnchecked';
import { useClosedSessions } from '@/domain/till/tillQueries';

/**
 * The latest tills that were closed on the mere word of whoever counted them, by their ids. The summary of the day
 * knows nothing of a closing's notes.
 */
export function useUncheckedClosings(isNeeded: boolean): readonly string[] {
  const branchId = useCurrentBranchId();
  const { data = [] } = useClosedSessions(isNeeded ? branchId : null);
  return data.filter(({ closingNotes }) => isClosingUnchecked(closingNotes)).map(({ id }) => id);
}
