import { useState } from 'react';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useAddProduct, useRemoveProduct } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { useSearchedNow } from '@/domain/catalog/products/useSearchedNow';

/** More of them are found by typing: a cheap tablet draws those of a whole shop for many seconds. */
const LISTED = 30;

type Entry = Menu['products'][number];

/** A menu's products. Each is written the moment that it is added or removed. */
export function useMenuProducts(menuId: string, products: Menu['products']) {
  const catalog = useAllProducts();
  const { mutateAsync: add } = useAddProduct(menuId);
  const { mutateAsync: remove } = useRemoveProduct(menuId);
  const adding = useOneAtATime();
  const removing = useOneAtATime();
  const [search, setSearch] = useState('');
  const [listSearch, setListSearch] = useState('');
  const [latestId, setLatestId] = useState<string | null>(null);

  const all = catalog.data?.items ?? [];
  const byId = new Map(all.map((product) => [product.id, product]));
  const offered = new Set(products.map(({ productId }) => productId));
  const wanted = useDebouncedQuery(search.trim().toLowerCase());
  const isLong = products.length > LISTED;
  const wantedHere = useDebouncedQuery(listSearch.trim().toLowerCase());
  const isLatest = ({ productId }: Entry) => productId === latestId;
  const isFound = ({ productId }: Entry) =>
    (byId.get(productId)?.name.toLowerCase() ?? '').includes(wantedHere);
  // What was added last stands beside the field that adds, whatever is looked for.
  const matching = isLong
    ? [
        ...products.filter((entry) => isFound(entry) && !isLatest(entry)),
        ...products.filter(isLatest),
      ]
    : products;
  const candidates = all.filter(
    ({ id, name }) => !offered.has(id) && name.toLowerCase().includes(wanted),
  );
  useSearchedNow({ search: wanted, found: candidates.length, known: all.length });

  return {
    search,
    setSearch,
    /** What the menu has, or the latest of what its own search finds in a long one. */
    listed: matching.slice(-LISTED),
    unlisted: Math.max(matching.length - LISTED, 0),
    isLong,
    listSearch,
    setListSearch(text: string) {
      setLatestId(null);
      setListSearch(text);
    },
    candidates,
    productById: (id: string) => byId.get(id),
    /** Without a list nothing can be added; an older one goes on. */
    catalogError: catalog.isLoadingError
      ? extractErrorMessage(catalog.error, { log: false })
      : null,
    retryCatalog: () => void catalog.refetch(),
    truncated: catalog.data?.truncated ?? false,
    // Below a dozen products, nobody would see a failure in the section.
    addProduct: (productId: string) =>
      void adding.run(() =>
        add({ productId }).then(() => {
          setLatestId(productId);
          setSearch('');
        }, showErrorToast),
      ),
    removeProduct: (entryId: string) =>
      void removing.run(() => remove(entryId).catch(showErrorToast)),
    isLoading: catalog.isPending,
    isAdding: adding.isRunning,
    isRemoving: removing.isRunning,
  };
}
