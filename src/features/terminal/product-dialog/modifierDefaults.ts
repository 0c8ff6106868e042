import { isSingleSelect } from '@/domain/catalog/modifier-selection/groupRules';
import type {
  EffectiveModifierGroup,
  ModifierSelection,
} from '@/domain/catalog/modifier-selection/types';
import type { ModifierBundle } from '@/domain/catalog/modifiers/types';

/** The assignments whose rules differ by variant. They wait until one is chosen. */
export function getVariantDependentGroupIds(bundle: ModifierBundle | undefined) {
  const pools = new Set(bundle?.poolVariantRules.map((rule) => rule.creditPoolId));
  return new Set([
    ...(bundle?.variantRules.map((rule) => rule.productModifierGroupId) ?? []),
    ...(bundle?.groups ?? [])
      .filter(({ creditPoolId }) => creditPoolId && pools.has(creditPoolId))
      .map(({ pmgId }) => pmgId),
  ]);
}

/** Leaves out what has been taken off the groups since it was chosen. */
export const withoutGoneOptions = (
  selection: ModifierSelection,
  groups: readonly EffectiveModifierGroup[],
): ModifierSelection => ({
  ...selection,
  ...Object.fromEntries(
    groups.map(({ groupId, options }) => [
      groupId,
      (selection[groupId] ?? []).filter(({ optionId }) =>
        options.some(({ id }) => id === optionId),
      ),
    ]),
  ),
});

/** Chooses the default options of every group in which nothing is chosen. */
export function withDefaultOptions(
  selection: ModifierSelection,
  groups: readonly EffectiveModifierGroup[],
): ModifierSelection {
  const filled = groups.flatMap((group) => {
    if (group.ingredientMode || selection[group.groupId]?.length) return [];
    const defaults = group.options
      .filter(({ isDefault }) => isDefault)
      .map(({ id }) => ({ optionId: id, qty: 1 }));
    if (defaults.length === 0) return [];
    const most = isSingleSelect(group) ? 1 : group.maxSelect;
    return [[group.groupId, defaults.slice(0, most)] as const];
  });
  return filled.length > 0 ? { ...selection, ...Object.fromEntries(filled) } : selection;
}
