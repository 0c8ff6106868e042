import { useQuery } from '@tanstack/react-query';
import { allProductsQuery, PRODUCTS_FRESH_MS, useAllProducts } from './productQueries';

const NONE: ReadonlySet<string> = new Set();

/**
 * Which of the products somebody has deleted: combos go on naming them. Hidden ones may still be sold as a
 * part of another. Undefined while nobody knows.
 */
export function useDeletedProducts(ids: readonly string[]): ReadonlySet<string> | undefined {
  const onSale = useAllProducts({ isActive: true }, { enabled: ids.length > 0 });
  const soldIds = new Set(onSale.data?.items.map(({ id }) => id));
  const missing = ids.filter((id) => !soldIds.has(id));
  const all = useQuery({
    ...allProductsQuery({}),
    enabled: !onSale.isLoading && missing.length > 0,
    // A long menu may be older, and what was added since would count as deleted.
    staleTime: PRODUCTS_FRESH_MS,
  });
  if (missing.length === 0) return NONE;
  if (onSale.isLoading || all.isLoading) return undefined;
  if (!all.data || all.data.truncated) return NONE;
  const knownIds = new Set(all.data.items.map(({ id }) => id));
  return new Set(missing.filter((id) => !knownIds.has(id)));
}
