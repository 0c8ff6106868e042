/*
 * Works out what no station of the current branch receives and picks one station that could take
 * it. The missed ids feed two actions on that station: receive adds them to its filter, and
 * dismiss notes them in its settings as not cooked. Both send their change through the same
 * mutation, so they share one saving state and one way to report errors.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import {
  receivesAllCategories,
  uncookedCategoryIds,
} from '@/domain/kitchen/routing/unservedCategories';
import { NO_CATEGORY, useUnserved } from '@/domain/kitchen/routing/useUnserved';
import { useUpdateKdsScreen } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';

export function useUnservedCategories(screenId: string | undefined) {
  const branchId = useCurrentBranchId() ?? '';
  const { stations, unserved, isLoading } = useUnserved(branchId);
  // One that receives all would then lose everything else.
  const filtered = stations.filter((one) => !receivesAllCategories(one));
  // Prefers the station on screen, then the first of type KITCHEN, then the first at all. One on
  // screen that receives all categories was left out above, so another is offered in its place.
  const station =
    filtered.find(({ id }) => id === screenId) ??
    filtered.find(({ type }) => type === 'KITCHEN') ??
    filtered[0];
  const { mutate, isPending } = useUpdateKdsScreen(branchId, station);
  const ids = unserved.map(({ id }) => id);
  // NO_CATEGORY only stands for products without a category, so a filter can't take it. Dismissing
  // does include it.
  const receivable = ids.filter((id) => id !== NO_CATEGORY.id);

  // Returns the press handler. The changes are worked out when it is pressed, and carry the whole
  // new list: the ids already there, then the missed ones.
  const change = (changes: (station: KdsScreen) => Partial<KdsScreen>) => () => {
    if (!station) return;
    mutate({ id: station.id, input: changes(station) }, { onError: showErrorToast });
  };
  return {
    isLoading,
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
