import { useFocusEffect } from 'expo-router';
import { useCallback, useEffectEvent, useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';

/** What a page needs of the query behind it: the answer of `useQuery` has it all. */
export type PageQuery = {
  data: unknown;
  isError: boolean;
  isFetching: boolean;
  isStale: boolean;
  refetch: (options?: { cancelRefetch?: boolean }) => Promise<PageReading>;
  parts?: readonly Rereadable[];
};

type PageReading = { isRefetchError: boolean; error: unknown };

/** One query, or several that make up one page. */
type Rereadable = {
  isStale: boolean;
  refetch: (options?: { cancelRefetch?: boolean }) => Promise<unknown>;
  /** The several: each grows old by itself. */
  parts?: readonly Rereadable[];
};

/** Once something has been read it stays on the screen, whatever becomes of the next reading. */
export function pageState({ data, isError, isFetching }: PageQuery) {
  if (data !== undefined) return 'read';
  if (isFetching) return 'loading';
  return isError ? 'failed' : 'read';
}

/** In the header as long as nobody knows how much there is. */
export const summaryWhile = (query: PageQuery) => SUMMARIES[pageState(query)];

const SUMMARIES = { loading: 'Cargando…', failed: '', read: undefined };

const ALL_READ: PageReading = { isRefetchError: false, error: null };

/** For a page that needs the answers of several. */
export const readTogether = (...queries: readonly Omit<PageQuery, 'data'>[]) => ({
  isError: queries.some(({ isError }) => isError),
  isFetching: queries.some(({ isFetching }) => isFetching),
  isStale: queries.some(({ isStale }) => isStale),
  async refetch(options?: { cancelRefetch?: boolean }): Promise<PageReading> {
    const readings = await Promise.all(queries.map(({ refetch }) => refetch(options)));
    return readings.find(({ isRefetchError }) => isRefetchError) ?? ALL_READ;
  },
  parts: queries,
});

/**
 * For a page that shows a second answer above what people press: both appear at once, or the later one
 * would move the buttons. It goes without an answer that failed.
 */
export const readWith = <Data>(
  query: PageQuery & { data: Data | undefined },
  ...others: readonly (PageQuery & { isFetched: boolean })[]
) => ({
  ...readTogether(query, ...others),
  data: others.every(({ isFetched }) => isFetched) ? query.data : undefined,
});

/** Coming back to the page reads again what has grown old. */
export function useReadAtReturn(query: Rereadable) {
  const readAgain = useEffectEvent(() => readWhatIsOld(query));
  useFocusEffect(useCallback(() => readAgain(), []));
}

function readWhatIsOld({ parts, isStale, refetch }: Rereadable) {
  if (parts) parts.forEach(readWhatIsOld);
  else if (isStale) void refetch({ cancelRefetch: false });
}

/** Turns only when somebody pulled: what a page reads by itself must not flicker. */
export function usePull({ refetch }: Pick<PageQuery, 'refetch'>) {
  const [refreshing, setRefreshing] = useState(false);
  async function pull() {
    setRefreshing(true);
    const { isRefetchError, error } = await refetch();
    setRefreshing(false);
    if (isRefetchError) showErrorToast(error);
  }
  return { refreshing, onRefresh: () => void pull() };
}
