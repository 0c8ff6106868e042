/*
 * Prepares one product's query for its page; a failed refetch isn't an error while a product is
 * still there.
 */
import { useProduct } from '@/domain/catalog/products/productQueries';

export function useProductDetail(id: string) {
  const { data: product, isLoading, isRefetching, refetch } = useProduct(id);
  return {
    product,
    isLoading,
    isError: !product && !isLoading,
    isRefreshing: isRefetching,
    refetch: () => void refetch(),
  };
}
