import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { categoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { activeMenuQuery, menusQuery } from '@/domain/catalog/menus/menuQueries';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { bundleItemGroupsQuery, bundleItemsQuery } from '@/domain/catalog/products/bundleQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { variantsQuery } from '@/domain/catalog/products/variantQueries';
import { openOrdersQuery, tablesQuery } from '@/domain/room/tables/tableQueries';
import { printersQuery } from '@/printing/server-printers/printerQueries';
import { useFrequentProductsStore } from '../../add/frequentProducts';
import { variantedChildOf } from '../../product-dialog/combo';

export type Reading = {
  queryKey: QueryKey;
  read: () => Promise<unknown>;
  /** Live events bring it up to date by themselves. */
  isFollowed?: true;
  /** There may be hundreds of them. Each is read again when its dish is opened. */
  isOption?: true;
  /** A shop's products come in thirty pages. */
  hasPages?: true;
};

/**
 * All that a till has to know before it can sell alone, what sells most first. Some of it shows only once the
 * rest is known: the variants of a combo's components, among others.
 */
export function readingsToSell(client: QueryClient, branchId: string): Reading[] {
  const reading = <Answer, Key extends QueryKey>(
    query: FetchQueryOptions<Answer, Error, Answer, Key>,
  ): Reading => ({
    queryKey: query.queryKey,
    // What was read before the device's clock was set back is from the future, and would count as fresh.
    read: () => client.fetchQuery({ ...query, staleTime: Number.NEGATIVE_INFINITY, retry: false }),
  });

  const onSale = allProductsQuery({ isActive: true });
  const products = client.getQueryData(onSale.queryKey)?.items ?? [];
  const soldIds = new Set(products.map(({ id }) => id));

  function optionsOf({ id, productType, hasModifiers }: Product): Reading[] {
    const isCombo = productType === 'BUNDLE';
    const parts = isCombo ? (client.getQueryData(bundleItemsQuery(id).queryKey) ?? []) : [];
    const hasHidden = parts.some(({ childProductId }) => !soldIds.has(childProductId ?? ''));
    return [
      ...(isCombo || productType === 'VARIANTED' ? [reading(variantsQuery(id))] : []),
      ...(hasModifiers ? [reading(modifierBundleQuery(id))] : []),
      ...(isCombo ? [reading(bundleItemsQuery(id)), reading(bundleItemGroupsQuery(id))] : []),
      ...parts
        .flatMap((part) => variantedChildOf(part) ?? [])
        .map((child) => reading(variantsQuery(child))),
      // They are hidden, or deleted and then no part of it any more.
      ...(hasHidden ? [{ ...reading(allProductsQuery({})), hasPages: true as const }] : []),
    ];
  }

  const asOption = (one: Reading): Reading => ({ ...one, isOption: true });
  const { pickCounts } = useFrequentProductsStore.getState();
  const picksOf = ({ id }: Product) => pickCounts[id] ?? 0;
  return [
    { ...reading(onSale), hasPages: true },
    reading(categoriesQuery),
    reading(menusQuery(false)),
    reading(activeMenuQuery(branchId)),
    reading(tablesQuery(branchId)),
    // What is saved for a table during an outage has to find its account afterwards.
    { ...reading(openOrdersQuery(branchId)), isFollowed: true },
    reading(printersQuery),
    ...[...products]
      .sort((a, b) => picksOf(b) - picksOf(a))
      .flatMap(optionsOf)
      .map(asOption),
  ];
}
