import type { Query, QueryClient, QueryKey } from '@tanstack/react-query';
import type { PagedList } from './pagedList';

/** A shop's: half a megabyte for each thousand, in as many requests as it has pages. */
export const LONG_LIST = 1000;

const isLongList = ({ state }: Pick<Query, 'state'>) => {
  const list = state.data as Partial<PagedList<unknown>> | undefined;
  return (list?.items?.length ?? 0) > LONG_LIST;
};

/** After a write of one record, which shows in the long ones by itself. Answers whether there are such. */
export function refreshShortLists(client: QueryClient, queryKey: QueryKey): boolean {
  void client.invalidateQueries({ queryKey, predicate: (list) => !isLongList(list) });
  return client.getQueryCache().findAll({ queryKey, predicate: isLongList }).length > 0;
}
