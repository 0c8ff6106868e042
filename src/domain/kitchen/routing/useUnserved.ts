import { useQueryClient } from '@tanstack/react-query';
import { categoriesQuery, useCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { activeBranchScreens } from '../screens/activeBranchScreens';
import { useKdsScreens } from '../screens/kdsScreenQueries';
import type { KdsScreen } from '../screens/types';
import { unservedCategories } from './unservedCategories';

/** Stands for all products without a category, which no station can be told to receive. */
export const NO_CATEGORY = { id: '', name: 'los productos sin categoría' } as Category;

const areFiltered = (stations: readonly KdsScreen[]) =>
  stations.length > 0 && stations.every(({ filterCategoryIds }) => filterCategoryIds.length > 0);

/** Only a station that receives everything shows them. */
function useHasProductsWithoutCategory(stations: readonly KdsScreen[]) {
  const enabled = areFiltered(stations);
  const { data, isLoading } = useAllProducts({ isActive: true }, { enabled });
  return {
    hasOthers: enabled && data?.items.some(({ categoryId }) => !categoryId) === true,
    isLoading,
  };
}

type Watch = {
  /** For who watches it all day, on any screen. The products without a category are left out: a menu may be long. */
  staysOpen?: boolean;
};

/** The stations of a branch, and what none of them receives. */
export function useUnserved(branchId: string, { staysOpen = false }: Watch = {}) {
  const client = useQueryClient();
  const { data: screens = [] } = useKdsScreens(branchId, {
    pollWhile(stations) {
      const categories = staysOpen && client.getQueryData(categoriesQuery.queryKey);
      return unservedCategories(categories || [], stations).length > 0;
    },
  });
  const stations = activeBranchScreens(screens, branchId);
  const categories = useCategories({ enabled: !staysOpen || areFiltered(stations), staysOpen });
  const known = categories.data ?? [];
  const { hasOthers, ...products } = useHasProductsWithoutCategory(staysOpen ? [] : stations);
  return {
    stations,
    unserved: unservedCategories(hasOthers ? [...known, NO_CATEGORY] : known, stations),
    isLoading: categories.isLoading || products.isLoading,
  };
}
