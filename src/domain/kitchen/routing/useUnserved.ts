import { useQueryClient } from '@tanstack/react-query';
import { categoriesQuery, useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';
import { allProductsQuery, useAllProducts } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { activeBranchScreens } from '../screens/activeBranchScreens';
import { useKdsScreens } from '../screens/kdsScreenQueries';
import type { KdsScreen } from '../screens/types';
import { leavesSomeOut, unservedCategories } from './unservedCategories';

/** Stands for all products without a category, which no station can be told to receive. */
export const NO_CATEGORY = { id: '', name: 'los productos sin categoría' } as Category;

const ON_SALE = { isActive: true };

/** Out of season, people switch off what they hide. */
const missedBy = (
  stations: readonly KdsScreen[],
  categories: readonly Category[],
  sold: ReadonlySet<string>,
) =>
  unservedCategories(categories, stations).filter(
    ({ id, isActive }) => isActive !== false || sold.has(id),
  );

/** With an empty text for what has none. */
const categoryIdsOf = (products: readonly Product[]) =>
  new Set(products.map(({ categoryId }) => categoryId ?? ''));

type Watch = {
  /** For who watches it all day, on any screen: it goes by the menu that tills know, and reads none. */
  staysOpen?: boolean;
};

/** The stations of a branch, and what none of them receives. */
export function useUnserved(branchId: string, { staysOpen = false }: Watch = {}) {
  const client = useQueryClient();
  const { data: screens = [] } = useKdsScreens(branchId, {
    pollWhile(stations) {
      if (!staysOpen) return false;
      const known = client.getQueryData(categoriesQuery.queryKey) ?? [];
      const menu = client.getQueryData(allProductsQuery(ON_SALE).queryKey);
      return missedBy(stations, known, categoryIdsOf(menu?.items ?? [])).length > 0;
    },
  });
  const stations = activeBranchScreens(screens, branchId);
  const isFiltered = leavesSomeOut(stations);
  const categories = useAllCategories({ enabled: !staysOpen || isFiltered, staysOpen });
  const products = useAllProducts(ON_SALE, { enabled: isFiltered && !staysOpen });
  const sold = categoryIdsOf(products.data?.items ?? []);
  const isDeleted = (id: string) => categories.data?.every((category) => category.id !== id);
  // Only a station that receives everything shows them, or one that had the category before it was deleted.
  const hasOthers =
    !staysOpen &&
    [...sold].some(
      (id) => !id || (isDeleted(id) && unservedCategories([{ id }], stations).length > 0),
    );
  return {
    stations,
    unserved: [
      ...missedBy(stations, categories.data ?? [], sold),
      ...unservedCategories(hasOthers ? [NO_CATEGORY] : [], stations),
    ],
    isLoading: categories.isLoading || products.isLoading,
  };
}
