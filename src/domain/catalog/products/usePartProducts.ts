import { useQueries, useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { foundProductsQuery } from './findProducts';
import { allProductsQuery, PRODUCTS_FRESH_MS, useAllProducts } from './productQueries';
import type { BundleItem, Product } from './types';

export type Part = Pick<BundleItem, 'childProductId' | 'childProductName'>;

const NONE: ReadonlySet<string> = new Set();

/** The products that others are made of, as combos name them. Hidden ones may still be sold so. */
export function usePartProducts(parts: readonly Part[]) {
  const branchId = useCurrentBranchId();
  const onSale = useAllProducts({ isActive: true }, { enabled: parts.length > 0 });
  const missing = partsWithout(parts, onSale.data?.items);
  const all = useQuery({
    ...allProductsQuery({}),
    enabled: !onSale.isLoading && missing.length > 0,
    staleTime: PRODUCTS_FRESH_MS,
  });
  const isKnown = all.data !== undefined && !all.data.truncated;
  const lost = isKnown ? partsWithout(missing, all.data.items) : [];
  // The office may have added them since, and what is found joins these lists.
  const names = [...new Set(lost.flatMap(({ childProductName }) => childProductName || []))];
  const looks = useQueries({
    queries: names.map((search) => foundProductsQuery(branchId, { search, limit: 100 })),
  });

  function findDeleted(): ReadonlySet<string> | undefined {
    if (missing.length === 0) return NONE;
    if (onSale.isLoading || all.isLoading) return undefined;
    return new Set(lost.flatMap(({ childProductId }) => childProductId ?? []));
  }

  return {
    /** As the lists at hand say. Undefined while there are none. */
    deleted: findDeleted(),
    /** The service is being asked whether they are. */
    isInDoubt: looks.some(({ isLoading }) => isLoading),
    find(id: string | null): Product | undefined {
      const isIt = (product: Product) => product.id === id;
      return onSale.data?.items.find(isIt) ?? all.data?.items.find(isIt);
    },
  };
}

function partsWithout(parts: readonly Part[], products: readonly Product[] = []) {
  const ids = new Set(products.map(({ id }) => id));
  return parts.filter(({ childProductId: id }) => id && !ids.has(id));
}
