import { useEffect, useState } from 'react';

type Pages = {
  hasNextPage: boolean;
  isFetching: boolean;
  isFetchingNextPage: boolean;
  fetchNextPage: (options?: { cancelRefetch?: boolean }) => Promise<unknown>;
};

/**
 * The next page of a list that follows events, and may be read again just when people ask for more: it
 * waits for its turn.
 */
export function useNextPage({ hasNextPage, isFetching, isFetchingNextPage, fetchNextPage }: Pages) {
  const [isWanted, setWanted] = useState(false);
  const isSettled = isFetchingNextPage || !hasNextPage;
  if (isWanted && isSettled) setWanted(false);
  useEffect(() => {
    if (isWanted && !isFetching) void fetchNextPage({ cancelRefetch: false });
  }, [isWanted, isFetching, fetchNextPage]);
  return {
    isLoadingMore: isWanted || isFetchingNextPage,
    loadMore: () => setWanted(!isSettled),
  };
}
