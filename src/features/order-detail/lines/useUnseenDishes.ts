import { useCan } from '@/core/permissions/grants';
import { useProductsNamed } from '@/domain/catalog/products/productQueries';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';

/**
 * The dishes of an open order that no kitchen screen shows. Mostly that is right, as for what lies on a
 * shelf, but whoever serves the order has to know that nobody else brings them.
 */
export function useUnseenDishes({ items, status, diningMode, locationId }: PosOrder): string[] {
  const isAwaited = useCan('KDS_VIEW') && canAddItems(status);
  const { data: screens = [] } = useKdsScreens(isAwaited ? locationId : '');
  const stations = activeBranchScreens(screens, locationId);
  const isFiltered = stations.some(({ filterCategoryIds }) => filterCategoryIds.length > 0);
  const ids = isFiltered ? [...new Set(items.map(({ productId }) => productId))] : [];
  const { products } = useProductsNamed(ids);
  const isSeen = (categoryId: string) =>
    stations.some(
      ({ filterCategoryIds: categories, filterDiningModes: modes }) =>
        (categories.length === 0 || categories.includes(categoryId)) &&
        (modes.length === 0 || modes.includes(diningMode)),
    );
  return products.filter(({ categoryId }) => !isSeen(categoryId ?? '')).map(({ name }) => name);
}
