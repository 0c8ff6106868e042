import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import type { Category } from '@/domain/catalog/categories/types';
import type { Product } from '@/domain/catalog/products/types';
import { useShellStore } from '@/shell/shellStore';
import { useFrequentProductsStore } from '../add/frequentProducts';

export type CatalogView = 'list' | 'card';

type MenuSelection = {
  /** Null for all. */
  productIds: ReadonlySet<string> | null;
  selectedId: string | null;
};

/** With the menu that was shown, and whether that had nothing of the category. */
type CategoryChoice = { categoryId: string | null; menuId: string | null; wasEmpty: boolean };

/** How the cashier looks through the products, and what that leaves of them. */
export function useCatalogBrowseState(
  products: readonly Product[],
  categories: readonly Category[],
  { productIds, selectedId }: MenuSelection,
) {
  const [view, setView] = useState<CatalogView>('list');
  const [browse, setBrowse] = useState<'products' | 'categories'>('products');
  const [choice, choose] = useState<CategoryChoice>({
    categoryId: null,
    menuId: null,
    wasEmpty: false,
  });
  const [categoryPickerOpen, setCategoryPickerOpen] = useState(false);
  const typed = useShellStore(({ isSearchActive, searchQuery }) =>
    isSearchActive ? searchQuery.trim().toLowerCase() : '',
  );
  const search = useDebouncedQuery(typed);
  const hasFrequents = useFrequentProductsStore(
    ({ pickCounts }) => Object.keys(pickCounts).length > 0,
  );

  // Somebody may have deleted it.
  const chosenId = categories.find(({ id }) => id === choice.categoryId)?.id ?? null;
  const menuScoped = productIds ? products.filter(({ id }) => productIds.has(id)) : products;
  const filledIds = new Set(menuScoped.map((product) => product.categoryId));
  // Another menu may lack the category, and so may this one once the office has changed it. Then all that
  // there is shows again, unless people asked for an empty category.
  const isAskedFor = choice.wasEmpty && choice.menuId === selectedId;
  const isLeftOut = !isAskedFor && !filledIds.has(chosenId);
  const categoryId = isLeftOut ? null : chosenId;
  const searchable = menuScoped.map((product) => ({ product, name: product.name.toLowerCase() }));
  const list = searchable
    .filter(({ name }) => name.includes(search))
    .map(({ product }) => product)
    .filter((product) => categoryId === null || product.categoryId === categoryId);

  return {
    search,
    view,
    setView,
    browse,
    setBrowse,
    categoryId,
    /** Null for all. */
    selectCategory: (id: string | null) =>
      choose({ categoryId: id, menuId: selectedId, wasEmpty: !filledIds.has(id) }),
    categoryPickerOpen,
    setCategoryPickerOpen,
    /** What the product view shows. */
    list,
    /** What the category view shows: neither search nor category narrow it. */
    menuScoped,
    activeCat: categories.find(({ id }) => id === categoryId),
    /** Another filter has another key. */
    filterKey: [categoryId ?? 'all', search, selectedId ?? 'allmenus'].join('|'),
    isFiltered: productIds !== null || search !== '' || categoryId !== null,
    showChips: browse === 'products' && (categories.length > 0 || hasFrequents),
  };
}
