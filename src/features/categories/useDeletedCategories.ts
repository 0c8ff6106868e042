import { errorText } from '@/core/errors/errorText';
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

  async function restore({ id, name }: Category) {
    try {
      await mutateAsync(id);
      addToast({ title: `"${name}" restaurada`, color: 'success' });
    } catch (error) {
      addToast({
        title: 'No se pudo restaurar',
        description: errorText(error),
        color: 'danger',
      });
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
