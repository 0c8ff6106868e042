import { router, useNavigation } from 'expo-router';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useDeleteProduct, useRestoreProduct } from '@/domain/catalog/products/productQueries';

/** Deletes a product, and offers to bring it back from the list that shows next. */
export function useProductDeletion(id: string, name: string) {
  const navigation = useNavigation();
  const deleting = useDeleteProduct();
  const { mutateAsync: restore } = useRestoreProduct();

  async function bringBack() {
    try {
      await restore(id);
      addToast({ title: 'Producto restaurado', color: 'success' });
    } catch (error) {
      showErrorToast(error);
    }
  }

  async function remove() {
    await deleting.mutateAsync(id);
    addToast({
      title: 'Producto eliminado',
      description: name,
      action: { label: 'Deshacer', onPress: bringBack },
    });
    // Not by replacing this screen: the deleted product lies below it.
    if (navigation.isFocused()) router.dismissTo('/catalog');
  }

  return { remove, isDeleting: deleting.isPending };
}
