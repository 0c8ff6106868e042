import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';

/** What the server has at this moment. Somebody waits: without a network they hear of it at once. */
export async function readNow<Result, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Result, Error, Result, Key>,
): Promise<Result> {
  // What is being read may be from a moment ago.
  await client.cancelQueries({ queryKey: query.queryKey, exact: true });
  return client.fetchQuery({ ...query, staleTime: 0, retry: false });
}
