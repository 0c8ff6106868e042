import { type FetchQueryOptions, QueryClient, type QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';
import { onClearUser } from '@/core/session/clearUserHooks';

type Rows<Row> = readonly Row[] | { readonly items: readonly Row[] };

/** The options of a query that answers records, whole or paged. */
export type RowsQuery<Row> = {
  readonly queryKey: QueryKey;
  readonly queryFn?: symbol | ((context: never) => Rows<Row> | Promise<Rows<Row>>);
};

/**
 * Reads what people hear of wherever they have gone by then: a change of branch breaks off all that is read
 * for screens, and a new branch is entered at once.
 */
const besideScreens = new QueryClient({ defaultOptions: queryClient.getDefaultOptions() });
onClearUser(() => besideScreens.clear());

/** What the server has at this moment, without a screen that waits for it. */
export const readRows = async <Row>(list: RowsQuery<Row>) =>
  rowsOf(await besideScreens.fetchQuery({ ...fetchable(list), staleTime: 0, gcTime: 0 }));

export const fetchable = <Row>({ queryKey, queryFn }: RowsQuery<Row>) =>
  ({ queryKey, queryFn }) as FetchQueryOptions<Rows<Row>>;

export const rowsOf = <Row>(rows: Rows<Row>) => ('items' in rows ? rows.items : rows);
