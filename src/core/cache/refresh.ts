import {
  partialMatchKey,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { catchUp } from './catchUp';
import { LONG_LIST } from './longLists';
import { availabilityKeys } from './queryKeys';

const SHOP_REST_MS = 5 * 60_000;

/**
 * What is left of everything comes in one piece, a shop's in most of a megabyte, and a sale makes several writes. So
 * much time passes between two readings at least.
 */
export const stockRestMs = (rows: unknown) =>
  Array.isArray(rows) && rows.length > LONG_LIST ? SHOP_REST_MS : 0;

const isShopStock = ({ queryKey, state }: Query) =>
  partialMatchKey(queryKey, availabilityKeys.all) && stockRestMs(state.data) > 0;

/** Reads the families again where a screen shows them. Nobody waits for it: the caller's write is done. */
export function refresh(client: QueryClient, ...families: readonly QueryKey[]) {
  for (const queryKey of families) {
    void client.invalidateQueries({ queryKey, predicate: (query) => !isShopStock(query) });
    const shopStock = client.getQueryCache().findAll({ queryKey, predicate: isShopStock });
    for (const query of shopStock) catchUp(client, query.queryKey, SHOP_REST_MS);
  }
}

/** For whoever brought goods, or was refused for want of them, and looks next at what can be sold. */
export const readStockNow = (client: QueryClient) =>
  void client.invalidateQueries({ queryKey: availabilityKeys.all });

/** The `onSuccess` of writes that only have to show. */
export const refreshOnSuccess =
  (...families: readonly QueryKey[]) =>
  (_answer: unknown, _input: unknown, _before: unknown, { client }: { client: QueryClient }) =>
    refresh(client, ...families);
