/*
 * Joins the products, the menu in force and the browsing state into what the terminal shows. The
 * menu narrows the list, and the search text goes on to useSearchedNow together with how much was
 * found and how much is known. Choosing a category or a menu through the returned functions
 * empties the search first.
 */
import { useEffect } from 'react';
import { menuKeys, productKeys } from '@/core/cache/queryKeys';
import { readOldMenus } from '@/domain/catalog/menus/menuQueries';
import { useSearchedNow } from '@/domain/catalog/products/useSearchedNow';
import { shellStore } from '@/shell/shellStore';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { useCatalogBrowseState } from '../catalog/useCatalogBrowseState';
import { useMenuFilter } from '../catalog/useMenuFilter';
import { usePosTerminal } from '../data/usePosTerminal';

export type TerminalCatalogState = ReturnType<typeof useTerminalCatalog>;

/** What there is to sell, and which part of it the cashier looks at. */
export function useTerminalCatalog() {
  useRefreshOnFocus(productKeys.lists());
  useRefreshOnFocus(menuKeys.all);
  const products = usePosTerminal();
  const menu = useMenuFilter();
  const { productIds, selectedMenuId } = menu;
  const browsing = useCatalogBrowseState(products.list, products.categories, {
    productIds,
    selectedId: selectedMenuId,
  });
  const { selectCategory, search, list } = browsing;
  // A list that is loading, failed or cut short can't vouch for what it lacks, so its size is
  // passed as infinite and not as the number loaded.
  const isPart = products.isLoading || products.isError || products.listTruncated;
  const found = useSearchedNow({
    search,
    found: list.length,
    known: isPart ? Number.POSITIVE_INFINITY : products.list.length,
    isActive: true,
  });
  // Without a set of ids the comparison is undefined === false, so nothing counts as off the menu.
  const isOffMenu = found?.some(({ id }) => productIds?.has(id) === false) ?? false;
  useEffect(() => {
    // A found product that the menu lacks hints that the menu held here is old.
    if (isOffMenu) void readOldMenus();
  }, [isOffMenu]);
  const { setMenuOverride } = menu;
  return {
    products,
    menu,
    browsing,
    selectCategory(id: string | null) {
      emptySearch();
      selectCategory(id);
    },
    selectMenu(id: string | null) {
      emptySearch();
      setMenuOverride(id);
    },
  };
}

/** Whoever asks for a category or a menu wants all of it. */
const emptySearch = () => shellStore.getState().setSearchQuery('');
