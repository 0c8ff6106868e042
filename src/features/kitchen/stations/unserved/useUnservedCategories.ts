import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import {
  uncookedCategoryIds,
  unservedCategories,
} from '@/domain/kitchen/routing/unservedCategories';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens, useUpdateKdsScreen } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';

export function useUnservedCategories(screenId: string | undefined) {
  const branchId = useCurrentBranchId() ?? '';
  const { data: screens = [] } = useKdsScreens(branchId);
  const { data: categories = [] } = useCategories();
  const { mutate, isPending } = useUpdateKdsScreen(branchId);
  const stations = activeBranchScreens(screens, branchId);
  const station =
    stations.find(({ id }) => id === screenId) ??
    stations.find(({ type }) => type === 'KITCHEN') ??
    stations[0];
  const unserved = unservedCategories(categories, stations);
  const ids = unserved.map(({ id }) => id);

  const change = (changes: (station: KdsScreen) => Partial<KdsScreen>) => () => {
    if (!station) return;
    mutate({ id: station.id, input: changes(station) }, { onError: showErrorToast });
  };
  return {
    names: unserved.map(({ name }) => name),
    /** Where they would fit. */
    station,
    canEdit: useCan('BRANCH_SETTINGS_EDIT'),
    isSaving: isPending,
    receive: change(({ filterCategoryIds }) => ({
      filterCategoryIds: [...filterCategoryIds, ...ids],
    })),
    dismiss: change((known) => ({
      configJson: { uncookedCategoryIds: [...uncookedCategoryIds(known), ...ids] },
    })),
  };
}
