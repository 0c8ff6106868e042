import type { Query, QueryClient, QueryFilters, QueryKey } from '@tanstack/react-query';

type Held = Pick<Query, 'queryKey' | 'promise' | 'invalidate'> & {
  state: Pick<Query['state'], 'data' | 'dataUpdatedAt' | 'isInvalidated'>;
};

type Change = (data: unknown, key: QueryKey) => unknown;

/** The changes shown during a reading, by that reading: its answer may be older than they are. */
const changesSince = new WeakMap<object, Change[]>();

/**
 * Shows at once what is known of lists or records, also over the answer of a reading under way. They
 * don't count as read: how old the rest is stays known.
 */
export function showChange<Data>(
  client: QueryClient,
  where: QueryFilters,
  change: (data: Data, key: QueryKey) => Data,
) {
  for (const query of client.getQueryCache().findAll(where)) {
    apply(client, query, change as Change);
    const { promise } = query;
    if (promise)
      changesSince.set(promise, [...(changesSince.get(promise) ?? []), change as Change]);
  }
}

/** For the moment after an answer was stored and before screens are drawn. */
export function keepShownChanges(client: QueryClient, query: Held) {
  const changes = query.promise && changesSince.get(query.promise);
  for (const change of changes ?? []) apply(client, query, change);
}

function apply(client: QueryClient, query: Held, change: Change) {
  const { data, dataUpdatedAt: updatedAt, isInvalidated } = query.state;
  const changed = data === undefined ? data : change(data, query.queryKey);
  if (changed === data) return;
  client.setQueryData(query.queryKey, changed, { updatedAt });
  if (isInvalidated) query.invalidate();
}
