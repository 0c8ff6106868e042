import { compareByName, compareByPlace } from '@/core/text/collation';
import { useAvailabilityIndex } from '@/domain/catalog/availability/availabilityQueries';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import {
  useAllProducts,
  useFirstProducts,
  useProductsAhead,
} from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useSoldOutNow } from './useSoldOutNow';

const ON_SALE = { isActive: true };

/** The products take the longest: they are asked for while it is not yet known whether a till is open. */
export const useTerminalAhead = () => useProductsAhead(ON_SALE);

const NO_PRODUCTS: readonly Product[] = [];

/** Those of a shop keep a phone busy for a moment, and the terminal opens many times a day. */
const inOrder = new WeakMap<readonly Product[], readonly Product[]>();

function byName(products: readonly Product[]) {
  const known = inOrder.get(products) ?? [...products].sort(compareByName);
  inOrder.set(products, known);
  return known;
}

/**
 * What the terminal sells. The cart is left out on purpose: whoever shows a part of it asks its store
 * for that part, so that a new line doesn't draw the catalogue again.
 */
export function usePosTerminal() {
  const products = useAllProducts(ON_SALE, { staysOpen: true });
  const first = useFirstProducts(ON_SALE);
  const categories = useCategories();
  const availability = useAvailabilityIndex({ staysOpen: true });
  const list = byName(products.data?.items ?? first ?? NO_PRODUCTS);
  useSoldOutNow(list);
  return {
    list,
    /** The business has more products than the terminal loads. */
    listTruncated: products.data?.truncated ?? false,
    categories: [...(categories.data ?? [])].sort(compareByPlace),
    hasCategoriesToCome: categories.isPending,
    availability,
    /** Some may be in the list already. */
    isLoading: products.isPending,
    /** The list lacks some or all: without network the last whole one goes on. */
    isError: products.isLoadingError,
    error: products.error,
    refetch: products.refetch,
  };
}
