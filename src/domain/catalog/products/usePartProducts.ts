import { useQuery } from '@tanstack/react-query';
import { allProductsQuery, PRODUCTS_FRESH_MS, useAllProducts } from './productQueries';
import type { Product } from './types';

const NONE: ReadonlySet<string> = new Set();

/** The products that others are made of, as combos name them. Hidden ones may still be sold so. */
export function usePartProducts(ids: readonly string[]) {
  const onSale = useAllProducts({ isActive: true }, { enabled: ids.length > 0 });
  const soldIds = new Set(onSale.data?.items.map(({ id }) => id));
  const missing = ids.filter((id) => !soldIds.has(id));
  const all = useQuery({
    ...allProductsQuery({}),
    enabled: !onSale.isLoading && missing.length > 0,
    // A long menu may be older, and what was added since would count as deleted.
    staleTime: PRODUCTS_FRESH_MS,
  });

  function findDeleted(): ReadonlySet<string> | undefined {
    if (missing.length === 0) return NONE;
    if (onSale.isLoading || all.isLoading) return undefined;
    if (!all.data || all.data.truncated) return NONE;
    const knownIds = new Set(all.data.items.map(({ id }) => id));
    return new Set(missing.filter((id) => !knownIds.has(id)));
  }

  return {
    /** Undefined while nobody knows. */
    deleted: findDeleted(),
    find(id: string | null): Product | undefined {
      const isIt = (product: Product) => product.id === id;
      return onSale.data?.items.find(isIt) ?? all.data?.items.find(isIt);
    },
  };
}
