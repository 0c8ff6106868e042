import { useState } from 'react';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useAddProduct, useRemoveProduct } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';

/** A menu's products. Each is written the moment that it is added or removed. */
export function useMenuProducts(menuId: string, products: Menu['products']) {
  const catalog = useAllProducts();
  const { mutateAsync: add } = useAddProduct(menuId);
  const { mutateAsync: remove } = useRemoveProduct(menuId);
  const adding = useOneAtATime();
  const removing = useOneAtATime();
  const [search, setSearch] = useState('');

  const all = catalog.data?.items ?? [];
  const byId = new Map(all.map((product) => [product.id, product]));
  const offered = new Set(products.map(({ productId }) => productId));
  const wanted = search.trim().toLowerCase();

  async function write(send: () => Promise<unknown>, onDone?: () => void) {
    try {
      await send();
      onDone?.();
    } catch (failure) {
      // Below a dozen products, nobody would see it in the section.
      showErrorToast(failure);
    }
  }

  return {
    search,
    setSearch,
    candidates: all.filter(
      ({ id, name }) => !offered.has(id) && name.toLowerCase().includes(wanted),
    ),
    productById: (id: string) => byId.get(id),
    /** Without a list nothing can be added; an older one goes on. */
    catalogError: catalog.isLoadingError
      ? extractErrorMessage(catalog.error, { log: false })
      : null,
    retryCatalog: () => void catalog.refetch(),
    truncated: catalog.data?.truncated ?? false,
    addProduct: (productId: string) =>
      void adding.run(() =>
        write(
          () => add({ productId }),
          () => setSearch(''),
        ),
      ),
    removeProduct: (entryId: string) => void removing.run(() => write(() => remove(entryId))),
    isLoading: catalog.isPending,
    isAdding: adding.isRunning,
    isRemoving: removing.isRunning,
  };
}
