import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import {
  uncookedCategoryIds,
  unservedCategories,
} from '@/domain/kitchen/routing/unservedCategories';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens, useUpdateKdsScreen } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';

/** Stands for all products without a category, which no station can be told to receive. */
const NO_CATEGORY = { id: '', name: 'los productos sin categoría' } as Category;

/** Only a station that receives everything shows them. */
function useHasProductsWithoutCategory(stations: readonly KdsScreen[]) {
  const isFiltered = stations.every(({ filterCategoryIds }) => filterCategoryIds.length > 0);
  const enabled = stations.length > 0 && isFiltered;
  const { data, isLoading } = useAllProducts({ isActive: true }, { enabled });
  return {
    hasOthers: enabled && data?.items.some(({ categoryId }) => !categoryId) === true,
    isLoading,
  };
}

export function useUnservedCategories(screenId: string | undefined) {
  const branchId = useCurrentBranchId() ?? '';
  const { data: screens = [] } = useKdsScreens(branchId);
  const { data: categories = [], isLoading } = useCategories();
  const { mutate, isPending } = useUpdateKdsScreen(branchId);
  const stations = activeBranchScreens(screens, branchId);
  const station =
    stations.find(({ id }) => id === screenId) ??
    stations.find(({ type }) => type === 'KITCHEN') ??
    stations[0];
  const { hasOthers, ...products } = useHasProductsWithoutCategory(stations);
  const unserved = unservedCategories(
    hasOthers ? [...categories, NO_CATEGORY] : categories,
    stations,
  );
  const ids = unserved.map(({ id }) => id);
  const receivable = ids.filter((id) => id !== NO_CATEGORY.id);

  const change = (changes: (station: KdsScreen) => Partial<KdsScreen>) => () => {
    if (!station) return;
    mutate({ id: station.id, input: changes(station) }, { onError: showErrorToast });
  };
  return {
    isLoading: isLoading || products.isLoading,
    names: unserved.map(({ name }) => name),
    /** Where they would fit. */
    station,
    canEdit: useCan('BRANCH_SETTINGS_EDIT'),
    isSaving: isPending,
    hasNoCategory: ids.includes(NO_CATEGORY.id),
    /** Missing where only a category would help. */
    receive:
      receivable.length > 0
        ? change(({ filterCategoryIds }) => ({
            filterCategoryIds: [...filterCategoryIds, ...receivable],
          }))
        : undefined,
    dismiss: change((known) => ({
      configJson: { uncookedCategoryIds: [...uncookedCategoryIds(known), ...ids] },
    })),
  };
}
