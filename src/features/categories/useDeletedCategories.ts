/*
 * Loads the deleted categories and restores them one by one, telling the outcome in a toast.
 */
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import {
  useManageableCategories,
  useRestoreCategory,
} from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';

export function useDeletedCategories() {
  const {
    data = [],
    isLoading,
    isLoadingError,
    refetch,
  } = useManageableCategories({ deleted: true });
  const { mutateAsync, isPending } = useRestoreCategory();

  // A refused restoration is caught here and told in a toast, so callers need not wait for it or
  // handle a failure.
  async function restore({ id, name }: Category) {
    try {
      await mutateAsync(id);
      addToast({ title: `"${name}" restaurada`, color: 'success' });
    } catch (error) {
      addToast(errorToast(error, 'No se pudo restaurar'));
    }
  }

  return {
    categories: data,
    isLoading,
    isError: isLoadingError,
    isBusy: isPending,
    refetch: () => void refetch(),
    restore,
  };
}
