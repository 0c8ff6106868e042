import {
  CancelledError,
  type FetchQueryOptions,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';

/** What the server has at this moment. Somebody waits: without a network they hear of it at once. */
export async function readNow<Result, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Result, Error, Result, Key>,
): Promise<Result> {
  const { queryKey } = query;
  // After the device's clock was set back, what it holds is from the future, and would count as fresh.
  const reading = { ...query, staleTime: Number.NEGATIVE_INFINITY, retry: false };
  // What is being read may be from a moment ago.
  await client.cancelQueries({ queryKey, exact: true });
  while (true) {
    const before = timesRead(client, queryKey);
    try {
      const answer = await client.fetchQuery(reading);
      if (timesRead(client, queryKey) > before) return answer;
    } catch (error) {
      if (!(error instanceof CancelledError) || !error.revert) throw error;
    }
    // Leaving the screen or changing the branch cancels a reading, which then answers with the old data:
    // it is read once more.
  }
}

const timesRead = (client: QueryClient, queryKey: QueryKey) =>
  client.getQueryState(queryKey)?.dataUpdateCount ?? 0;
