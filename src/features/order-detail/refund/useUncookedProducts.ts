/*
 * Goes from the branch's kitchen screens to the categories that need no cook, and from those to
 * the products of the order. Where the screens name no such category, or haven't loaded, the set
 * is empty and `useRefundForm` counts each dish as one for the cooks.
 */
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useProductsNamed } from '@/domain/catalog/products/productQueries';
import { uncookedCategoryIds } from '@/domain/kitchen/routing/unservedCategories';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { PosOrder } from '@/domain/orders/types';

/** The products of an order that somebody has said need no cook, such as what comes from a shelf. */
export function useUncookedProducts(order: PosOrder | undefined): ReadonlySet<string> {
  const branchId = useCurrentBranchId() ?? '';
  const maySeeScreens = useCan('KDS_VIEW');
  const { data: screens = [] } = useKdsScreens(maySeeScreens ? branchId : '');
  const categories = new Set(activeBranchScreens(screens, branchId).flatMap(uncookedCategoryIds));
  // Without such categories no product has to be looked up.
  const sold = categories.size > 0 ? (order?.items ?? []) : [];
  const { products } = useProductsNamed([...new Set(sold.map(({ productId }) => productId))]);
  // A product without a category is never taken as uncooked.
  const uncooked = products.filter(({ categoryId }) => categoryId && categories.has(categoryId));
  return new Set(uncooked.map(({ id }) => id));
}
