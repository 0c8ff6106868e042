import { queryOptions, skipToken } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';

/** The business day of one branch, as the service sums it up. */
export type HomeSummary = {
  readonly onlinePending?: { readonly count?: number };
  readonly alerts?: { readonly lowStockCount?: number | null };
};

/** The shell reads it on every screen, so it stays fresh wherever the user works. */
export const homeSummaryQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: ['home', 'summary', branchId],
    queryFn: branchId
      ? ({ signal }) => apiClient.get('home/summary', { signal }).json<HomeSummary>()
      : skipToken,
    staleTime: 30_000,
    refetchInterval: 60_000,
    refetchOnWindowFocus: true,
  });
