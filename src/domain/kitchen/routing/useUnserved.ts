import { useQueryClient } from '@tanstack/react-query';
import { categoriesQuery, useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { activeBranchScreens } from '../screens/activeBranchScreens';
import { useKdsScreens } from '../screens/kdsScreenQueries';
import { leavesSomeOut, unservedCategories } from './unservedCategories';

/** Stands for all products without a category, which no station can be told to receive. */
export const NO_CATEGORY = { id: '', name: 'los productos sin categoría' } as Category;

const isHidden = ({ isActive }: Category) => isActive === false;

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
  const isFiltered = leavesSomeOut(stations);
  const categories = useAllCategories({ enabled: !staysOpen || isFiltered, staysOpen });
  const missed = unservedCategories(categories.data ?? [], stations);

  const needsProducts = staysOpen ? missed.some(isHidden) : isFiltered;
  const products = useAllProducts({ isActive: true }, { enabled: needsProducts });
  const onSale = (needsProducts && products.data?.items) || [];
  // Out of season, people switch off what they hide.
  const isSold = (category: Category) =>
    !isHidden(category) || onSale.some(({ categoryId }) => categoryId === category.id);
  const isDeleted = (id: string) => categories.data?.every((category) => category.id !== id);
  // Only a station that receives everything shows them, or one that had the category before it was deleted.
  const hasOthers =
    !staysOpen &&
    onSale.some(
      ({ categoryId: id }) =>
        !id || (isDeleted(id) && unservedCategories([{ id }], stations).length > 0),
    );
  return {
    stations,
    unserved: [
      ...missed.filter(isSold),
      ...unservedCategories(hasOthers ? [NO_CATEGORY] : [], stations),
    ],
    isLoading: categories.isLoading || products.isLoading,
  };
}
