import { type PageQuery, useReadAtReturn } from '@/shell/pages/pageQuery';

/** Reads a report again when somebody pulls or comes back to it, and shows that it is being read. */
export function usePulledReport(query: PageQuery) {
  // Figures that stand side by side are of one moment.
  useReadAtReturn({ ...query, parts: undefined });
  return {
    refreshing: query.isFetching && query.data !== undefined,
    onRefresh: () => void query.refetch(),
  };
}
