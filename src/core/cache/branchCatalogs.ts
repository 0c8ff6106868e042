import {
  type DehydratedState,
  hashKey,
  hydrate,
  type Query,
  type QueryClient,
  type QueryKey,
  type QueryState,
} from '@tanstack/react-query';
import { isCatalogQuery } from './catalogShelves';
import {
  availabilityKeys,
  categoryKeys,
  menuKeys,
  paymentMethodKeys,
  scannedCodeKeys,
  tableKeys,
  taxRateKeys,
} from './queryKeys';

/** An answer of the catalogue, as it waits outside the cache. */
export type Kept = Pick<DehydratedState['queries'][number], 'queryKey' | 'queryType'> & {
  state: Pick<QueryState, 'data' | 'dataUpdatedAt' | 'isInvalidated'>;
};

/** Their keys name the branch, or they are the same in all. */
const FOR_ANY_BRANCH: ReadonlySet<unknown> = new Set(
  [
    categoryKeys.all,
    taxRateKeys.all,
    paymentMethodKeys.all,
    scannedCodeKeys.all,
    availabilityKeys.all,
    menuKeys.activeEverywhere(),
    tableKeys.list(),
    ['branches', 'settings'],
    ['kds'],
    ['workspaces'],
  ].map((key) => key.join('/')),
);

/** Prices, and what is offered: the service answers the same question differently in each branch. */
export const isOfOneBranch = ({ queryKey }: Pick<Query, 'queryKey'>) =>
  !FOR_ANY_BRANCH.has(queryKey[0]) && !FOR_ANY_BRANCH.has(queryKey.slice(0, 2).join('/'));

/** What is known of the branches in which the device isn't now. The one that it left last comes last. */
const away = new Map<string, readonly Kept[]>();

export const forgetBranchCatalogs = () => away.clear();

export function keepForBranch(branchId: string, queries: readonly Kept[]) {
  // The device may have the same answer in two records.
  const known = new Map(
    (away.get(branchId) ?? []).map((query) => [hashKey(query.queryKey), query]),
  );
  for (const query of queries) {
    const hash = hashKey(query.queryKey);
    const isOlder = query.state.dataUpdatedAt < (known.get(hash)?.state.dataUpdatedAt ?? 0);
    if (!isOlder) known.set(hash, query);
  }
  away.delete(branchId);
  away.set(branchId, [...known.values()]);
}

/** Of the branch that the device left last with a catalogue: the same list until it leaves another. */
export function lastLeft() {
  const latest = [...away].reverse();
  const [branchId, queries] = latest.find(([, known]) => known.length > 0) ?? [];
  return { branchId, queries };
}

/** For what a product is in all branches, such as its category. */
export function knownInAnyBranch<Answer>(client: QueryClient, queryKey: QueryKey) {
  const hash = hashKey(queryKey);
  const elsewhere = [...away.values()].reverse().flat();
  return (
    client.getQueryData<Answer>(queryKey) ??
    (elsewhere.find((query) => hashKey(query.queryKey) === hash)?.state.data as Answer | undefined)
  );
}

/** This start of the app has asked nobody for it yet, and that a later reading failed is no part of what is known. */
const UNREAD = {
  status: 'success',
  dataUpdateCount: 0,
  error: null,
  errorUpdateCount: 0,
  errorUpdatedAt: 0,
  fetchFailureCount: 0,
  fetchFailureReason: null,
  fetchMeta: null,
  fetchStatus: 'idle',
} as const;

export const showKept = (client: QueryClient, queries: readonly Kept[]) =>
  hydrate(client, {
    queries: queries.map(({ state, ...query }) => ({
      ...query,
      queryHash: hashKey(query.queryKey),
      dehydratedAt: state.dataUpdatedAt,
      state: { ...state, ...UNREAD },
    })),
  });

/**
 * Nobody may sell at another branch's prices, however long the service stays silent: what was known of the branch
 * before leaves the cache until somebody is back there. Readings under way have to be stopped first.
 */
export function changeCatalog(client: QueryClient, from: string | null, to: string | null) {
  const queries = client
    .getQueryCache()
    .findAll({ predicate: (query) => isCatalogQuery(query) && isOfOneBranch(query) });
  if (from) {
    away.delete(from);
    keepForBranch(
      from,
      queries.map(({ queryKey, queryType, state }) => ({ queryKey, queryType, state })),
    );
  }
  for (const query of queries) {
    if (query.getObserversCount() > 0) query.reset();
    else client.getQueryCache().remove(query);
  }
  if (!to) return;
  showKept(client, away.get(to) ?? []);
  away.delete(to);
}
