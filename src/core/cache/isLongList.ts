import type { Query } from '@tanstack/react-query';
import type { PagedList } from './pagedList';

export const LONG_LIST = 1000;

/** A shop's: half a megabyte for each thousand, in as many requests as it has pages. */
export const isLongList = ({ state }: Pick<Query, 'state'>) => {
  const list = state.data as Partial<PagedList<unknown>> | undefined;
  return (list?.items?.length ?? 0) > LONG_LIST;
};
