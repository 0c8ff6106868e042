import { compareByName, compareByPlace } from '@/core/text/collation';
import { useAvailabilityIndex } from '@/domain/catalog/availability/availabilityQueries';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';

/**
 * What the terminal sells. The cart is left out on purpose: whoever shows a part of it asks its store
 * for that part, so that a new line doesn't draw the catalogue again.
 */
export function usePosTerminal() {
  const products = useAllProducts({ isActive: true }, { staysOpen: true });
  const categories = useCategories();
  const availability = useAvailabilityIndex();
  return {
    list: [...(products.data?.items ?? [])].sort(compareByName),
    /** The business has more products than the terminal loads. */
    listTruncated: products.data?.truncated ?? false,
    categories: [...(categories.data ?? [])].sort(compareByPlace),
    availability,
    isLoading: products.isPending,
    /** There is nothing to sell from: without network the last list goes on. */
    isError: products.isLoadingError,
    error: products.error,
    refetch: products.refetch,
  };
}
