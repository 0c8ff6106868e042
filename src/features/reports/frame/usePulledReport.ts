import type { PageQuery } from '@/shell/pages/pageQuery';
import { useFiguresAtReturn } from './useFiguresAtReturn';

/** Reads a report again when somebody pulls or comes back to it, and shows that it is being read. */
export function usePulledReport(query: PageQuery) {
  useFiguresAtReturn(query);
  return {
    refreshing: query.isFetching && query.data !== undefined,
    onRefresh: () => void query.refetch(),
  };
}
