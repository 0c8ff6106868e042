/*
 * Gathers products, categories and a summary line into one state for a page, with empty lists
 * until there is data.
 */
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { productsSummary } from './productList';

export function useProductsPageState() {
  // isLoadingError covers only a failed first load, so a failed refetch keeps the products without
  // reporting an error.
  const { data, isLoading, isLoadingError, refetch } = useAllProducts();
  const { data: categories = [] } = useCategories();
  const products = data?.items ?? [];
  return {
    products,
    categories,
    isLoading,
    isError: isLoadingError,
    refetch: () => void refetch(),
    summary: isLoading
      ? 'Cargando…'
      : productsSummary(products.length, categories.length, data?.truncated ?? false),
  };
}
