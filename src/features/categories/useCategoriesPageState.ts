/*
 * Offers the categories with a ready count text, and reports an error only when the first load
 * fails.
 */
import { useManageableCategories } from '@/domain/catalog/categories/categoryQueries';

export function useCategoriesPageState() {
  const { data = [], isLoading, isLoadingError, isRefetching, refetch } = useManageableCategories();
  return {
    categories: data,
    isLoading,
    isError: isLoadingError,
    summary: isLoading ? 'Cargando…' : countText(data.length),
    // Drops the promise, so callers can pass it on as a plain handler.
    refetch: () => void refetch(),
    isRefreshing: isRefetching,
  };
}

const countText = (count: number) => `${count} ${count === 1 ? 'categoría' : 'categorías'}`;
