import { useQueryClient } from '@tanstack/react-query';
import { refresh } from '@/core/cache/refresh';
import { ssKeys, useStaffShifts } from '@/domain/people/shifts/shiftQueries';
import { summaryWhile, usePull } from '@/shell/pages/pageQuery';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';

export function useShiftsPageState() {
  const client = useQueryClient();
  const query = useStaffShifts({ limit: LIST_PAGE_LIMIT });
  useRefreshOnFocus(ssKeys.all);
  /** The clock reads a list of its own. */
  const refetch = () => {
    refresh(client, ssKeys.all);
    return query.refetch({ cancelRefetch: false });
  };
  const items = query.data?.items ?? [];
  return {
    items,
    isLoading: query.isLoading,
    isError: query.isLoadingError,
    summary: summaryWhile(query) ?? listSummary(items.length, query.data?.total, 'turnos'),
    refetch,
    pulling: usePull({ ...query, refetch }),
  };
}
