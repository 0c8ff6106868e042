import { partialMatchKey, type Query, type QueryKey } from '@tanstack/react-query';

/**
 * Keeps the last page shown while the next one loads. Once the query asks about something else, as
 * `key` names it, the old rows would pass for those of the new one.
 */
export const keepPreviousOf =
  (key: QueryKey) =>
  <Data>(previous: Data | undefined, query: Pick<Query, 'queryKey'> | undefined) =>
    query && partialMatchKey(query.queryKey, key) ? previous : undefined;
