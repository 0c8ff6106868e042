/*
 * Gathers what the combo page needs: the components, their groups, the products that can be added
 * and the saving of their order. Permission to edit products decides what is read, while the
 * combo's own product is read either way. Lists that haven't arrived come out empty.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  useBundleItemGroups,
  useBundleItems,
  useReorderBundleItems,
} from '@/domain/catalog/products/bundleQueries';
import { useAllProducts, useProduct } from '@/domain/catalog/products/productQueries';
import type { BundleItem } from '@/domain/catalog/products/types';
import { useDeletedProducts } from '@/domain/catalog/products/useDeletedProducts';

/**
 * Derived from the hook, so a field added to its result reaches the components that take this
 * type.
 */
export type ComboPageState = ReturnType<typeof useComboPage>;

export function useComboPage(productId: string) {
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  // Hooks can't be skipped conditionally, so the permission goes into their arguments: a null id
  // here, and enabled for the product list.
  const readId = isEditor ? productId : null;
  const product = useProduct(productId);
  const items = useBundleItems(readId);
  const groups = useBundleItemGroups(readId);
  const products = useAllProducts({}, { enabled: isEditor });
  // Works from the items, so it can know of deletions only after they are read. Until it has an
  // answer, isDeleted says false.
  const deleted = useDeletedProducts(items.data ?? []);
  const reorder = useReorderBundleItems(productId);
  return {
    isEditor,
    productName: product.data?.name,
    items: items.data ?? [],
    /** Its product is gone, and the terminal leaves it out. */
    isDeleted: ({ childProductId }: BundleItem) => deleted?.has(childProductId ?? '') ?? false,
    isLoading: items.isLoading,
    isError: items.isLoadingError,
    // Serves as the retry after a failed first load; isError stays false when a later refresh
    // fails, so the rows remain.
    readItems: () => void items.refetch(),
    groups: groups.data ?? [],
    /** What can be a component. A combo can't hold another one. */
    candidates: (products.data?.items ?? []).filter(
      ({ id, productType }) => id !== productId && productType !== 'BUNDLE',
    ),
    saveOrder: reorder.mutateAsync,
  };
}
