import { router, useNavigation } from 'expo-router';
import { useDeleteProduct } from '@/domain/catalog/products/productQueries';

/** Deletes a product, and shows the list without it. */
export function useProductDeletion(id: string, name: string) {
  const navigation = useNavigation();
  const deleting = useDeleteProduct(name);

  async function remove() {
    await deleting.mutateAsync(id);
    // Not by replacing this screen: the deleted product lies below it.
    if (navigation.isFocused()) router.dismissTo('/catalog');
  }

  return { remove, isDeleting: deleting.isPending };
}
