/*
 * Gathers what the history page needs: the permission, the filters, the pages of orders, and the
 * rows built from them. The typed text is debounced before it reaches the query, and the rows are
 * rebuilt from orders, tills and clock at each render. A refresh asked for by the user is tracked
 * apart from the query's own loading.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useInfiniteOrders } from '@/domain/orders/orderQueries';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import { useSessions } from '@/domain/till/tillQueries';
import { type HistoryStatus, historyParams } from './historyFilters';
import { buildHistoryRows } from './historyRows';

const TYPING_PAUSE_MS = 300;

export function useOrderHistory() {
  const canView = useCan('POS_VIEW_HISTORY');
  const branchId = useCurrentBranchId();
  const [typed, setTyped] = useState('');
  const [status, setStatus] = useState<HistoryStatus>('');
  const search = useDebouncedQuery(typed.trim(), TYPING_PAUSE_MS);
  const orders = useInfiniteOrders(historyParams({ status, search, branchId }), {
    enabled: canView,
  });
  // Until the tills arrive the list is empty, so headers show the day without an owner and gain
  // one later.
  const { data: tills = [] } = useSessions(branchId);
  const ownerLabelOf = useSessionOwners(canView);
  const now = useMinute();
  const zone = useZoneHere();
  const [isRefreshing, setRefreshing] = useState(false);

  // The flag is cleared before the toast, so the spinner also ends after a failure, which is read
  // from the result of the refetch.
  async function refetch() {
    setRefreshing(true);
    const { isRefetchError, error } = await orders.refetch();
    setRefreshing(false);
    if (isRefetchError) showErrorToast(error);
  }

  // The field gets the text as typed, so it never lags. isFiltering and filterKey use the
  // debounced search, so the list is not remounted at every key and the empty message matches the
  // query that ran.
  return {
    canView,
    filters: { search: typed, setSearch: setTyped, status, setStatus },
    isFiltering: status !== '' || search !== '',
    /** Another list has another key. */
    filterKey: `${branchId} ${status} ${search}`,
    rows: buildHistoryRows(orders.data?.items ?? [], tills, { now, zone }, ownerLabelOf),
    zone,
    isLoading: orders.isLoading,
    isError: orders.isLoadingError,
    refetch: () => void refetch(),
    /** Only when asked to: the list also follows every sale of the branch, which must not flicker. */
    isRefreshing,
    pages: orders,
  };
}
