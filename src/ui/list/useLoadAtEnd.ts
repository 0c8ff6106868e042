import { useEffect, useRef } from 'react';

/** The pages of a list that loads as it is scrolled: the answer of `useInfiniteQuery` has it all. */
export type MorePages = {
  hasNextPage: boolean;
  isFetching: boolean;
  isFetchingNextPage: boolean;
  isFetchNextPageError: boolean;
  fetchNextPage: () => Promise<unknown>;
};

/**
 * For `onEndReached`, which a list reports once. Whatever is being read at that moment comes first: the
 * next page would put an end to it. After a failure the next try is up to the reader, unless the list is
 * read again meanwhile.
 */
export function useLoadAtEnd(pages: MorePages | undefined) {
  const isWaiting = useRef(false);
  const fetchNextPage = pages?.fetchNextPage;
  const canLoad = Boolean(pages?.hasNextPage && !pages.isFetching && !pages.isFetchNextPageError);

  useEffect(() => {
    if (!canLoad || !isWaiting.current) return;
    isWaiting.current = false;
    void fetchNextPage?.();
  }, [canLoad, fetchNextPage]);

  return () => {
    if (canLoad) void fetchNextPage?.();
    // An empty list ends at once while its first page is read, and reports its end anew with the rows.
    else isWaiting.current = Boolean(pages?.hasNextPage);
  };
}
