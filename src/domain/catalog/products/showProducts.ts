/*
 * Writes products into, or takes one out of, the cached product lists without a new request. Both
 * exports hand a change to `changeLists`, which applies it to the full list and the active
 * branch's partial list, once for all products and once for those on sale. The changes copy
 * instead of mutating, and return the very same list when nothing differs.
 */
import { type QueryClient, replaceEqualDeep } from '@tanstack/react-query';
import type { WholeList } from '@/core/cache/pagedList';
import { productKeys } from '@/core/cache/queryKeys';
import { showChange } from '@/core/cache/showChange';
import { laidOver } from '@/core/cache/tells';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { Product } from './types';

/** What the service tells of single products shows in the lists of all, which may be read again much later. */
export function showProducts(client: QueryClient, products: readonly Product[]) {
  // Folded in order, so that a later entry with the same id is laid over an earlier one.
  changeLists(client, (list, { isActive }) =>
    products.reduce(isActive ? withOnSale : withProduct, list),
  );
}

/** To read all the others takes a shop many seconds. */
export const hideProduct = (client: QueryClient, id: string) =>
  changeLists(client, (list) => without(list, { id }));

type Filters = { isActive?: true };

function changeLists(
  client: QueryClient,
  change: (list: WholeList<Product>, filters: Filters) => WholeList<Product>,
) {
  const { activeBranchId } = useCurrentUserStore.getState();
  for (const filters of [{}, { isActive: true }] satisfies Filters[]) {
    const queryKey = productKeys.list({ ...filters, all: true });
    showChange<WholeList<Product>>(client, { queryKey, exact: true }, (list) =>
      change(list, filters),
    );
    // A till sells from it until the whole list is there.
    const part = { queryKey: productKeys.part(activeBranchId, filters), exact: true };
    // This entry is a bare array, so it is wrapped for `change` and only its items are kept.
    showChange<Product[]>(
      client,
      part,
      (items) => change({ items, total: items.length, truncated: true }, filters).items,
    );
  }
}

/**
 * Only an explicit `false` removes; a product without `isActive` stays or is added.
 */
const withOnSale = (list: WholeList<Product>, product: Product) =>
  product.isActive === false ? without(list, product) : withProduct(list, product);

function withProduct(list: WholeList<Product>, product: Product): WholeList<Product> {
  const known = list.items.find(({ id }) => id === product.id);
  if (!known) return { ...list, items: [...list.items, product], total: list.total + 1 };
  // `replaceEqualDeep` returns `known` itself when both are deeply equal, which the identity check
  // below relies on.
  const now = replaceEqualDeep(known, laidOver(known, product));
  if (now === known) return list;
  return { ...list, items: list.items.map((one) => (one === known ? now : one)) };
}

function without(list: WholeList<Product>, { id }: Pick<Product, 'id'>): WholeList<Product> {
  const items = list.items.filter((one) => one.id !== id);
  // An unknown id must not lower `total`: 5 stays 5.
  return items.length === list.items.length ? list : { ...list, items, total: list.total - 1 };
}
