import type { ModifierOption } from '../modifiers/types';
import { isSingleSelect } from './groupRules';
import type { EffectiveModifierGroup } from './types';

/*
 * The simpler rules of the preview on a product's page: no quantities, no pools, nothing free. The
 * terminal has its own.
 */

type ChosenIds = Readonly<Record<string, readonly string[]>>;

const idsOf = (chosen: ChosenIds, { groupId }: EffectiveModifierGroup) => chosen[groupId] ?? [];

/** The group's chosen options after a tap. A single choice can be changed, not taken back. */
export function toggleOptionSelection(
  chosenIds: readonly string[],
  group: EffectiveModifierGroup,
  optionId: string,
): readonly string[] {
  if (isSingleSelect(group)) return [optionId];
  if (chosenIds.includes(optionId)) return chosenIds.filter((id) => id !== optionId);
  return chosenIds.length >= group.maxSelect ? chosenIds : [...chosenIds, optionId];
}

export const getChosenPriceDeltas = (
  groups: readonly EffectiveModifierGroup[],
  chosenIdsByGroup: ChosenIds,
): Pick<ModifierOption, 'priceDelta'>[] =>
  groups.flatMap((group) =>
    idsOf(chosenIdsByGroup, group).flatMap((id) => {
      const option = group.options.find((one) => one.id === id);
      return option ? [{ priceDelta: option.priceDelta }] : [];
    }),
  );

export const hasMissingRequiredGroup = (
  groups: readonly EffectiveModifierGroup[],
  chosenIdsByGroup: ChosenIds,
) =>
  groups.some(
    (group) =>
      group.required && idsOf(chosenIdsByGroup, group).length < Math.max(group.minSelect, 1),
  );
