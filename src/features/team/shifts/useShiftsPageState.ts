/*
 * Feeds a page of staff shifts from one query, grouped and summed up, with a refetch that also
 * renews the other active shift queries.
 */
import { useQueryClient } from '@tanstack/react-query';
import { ssKeys, useStaffShifts } from '@/domain/people/shifts/shiftQueries';
import { groupShifts } from '@/domain/people/shifts/staffShift';
import { listSummary } from '@/ui';

export function useShiftsPageState() {
  const client = useQueryClient();
  const query = useStaffShifts();
  const refetch: typeof query.refetch = (options) => {
    // The clock reads a list of its own.
    void client.refetchQueries({ queryKey: ssKeys.all, type: 'active' }, { cancelRefetch: false });
    // A fetch already under way is joined, not cancelled and begun again.
    return query.refetch({ ...options, cancelRefetch: false });
  };
  const { items = [], meta } = query.data ?? {};
  return {
    query: { ...query, refetch },
    ...groupShifts(items),
    summary: listSummary(items.length, meta?.total, 'turnos'),
  };
}
