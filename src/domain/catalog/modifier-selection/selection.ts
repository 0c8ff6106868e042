import { groupUnits, isSingleSelect } from './groupRules';
import type { EffectiveModifierGroup, ModifierChoice, ModifierSelection } from './types';

/*
 * Every change answers a new selection, and a refused one the very selection it was given. Only plus
 * stops at a pool's credits: what is chosen beyond them in any other way costs its price.
 */

const choicesOf = (selection: ModifierSelection, groupId: string) => selection[groupId] ?? [];

const without = (choices: readonly ModifierChoice[], optionId: string) =>
  choices.filter((choice) => choice.optionId !== optionId);

const isFull = ({ maxSelect }: EffectiveModifierGroup, choices: readonly ModifierChoice[]) =>
  maxSelect > 0 && groupUnits(choices) >= maxSelect;

/** A tap on an option. */
export function applyToggle(
  selection: ModifierSelection,
  group: EffectiveModifierGroup,
  optionId: string,
): ModifierSelection {
  const { groupId, required } = group;
  const choices = choicesOf(selection, groupId);
  const isChosen = choices.some((choice) => choice.optionId === optionId);
  if (isSingleSelect(group)) {
    return { ...selection, [groupId]: isChosen && !required ? [] : [{ optionId, qty: 1 }] };
  }
  if (isChosen) return { ...selection, [groupId]: without(choices, optionId) };
  if (isFull(group, choices)) return selection;
  return { ...selection, [groupId]: [...choices, { optionId, qty: 1 }] };
}

/** A tap on an ingredient to leave out. Nothing limits how many. */
export function applyToggleIngredient(
  selection: ModifierSelection,
  groupId: string,
  optionId: string,
): ModifierSelection {
  const choices = choicesOf(selection, groupId);
  const others = without(choices, optionId);
  const isChosen = others.length < choices.length;
  return { ...selection, [groupId]: isChosen ? others : [...choices, { optionId, qty: 1 }] };
}

/** Plus (1) or minus (-1) on an option. `groups` are all that can be chosen from, which may share a pool. */
export function applyStep(
  selection: ModifierSelection,
  group: EffectiveModifierGroup,
  optionId: string,
  delta: number,
  groups: readonly EffectiveModifierGroup[],
): ModifierSelection {
  const { groupId } = group;
  const choices = choicesOf(selection, groupId);
  if (delta > 0 && (isFull(group, choices) || poolAtCap(selection, groups, group))) {
    return selection;
  }
  const chosen = choices.find((choice) => choice.optionId === optionId);
  if (!chosen) {
    if (delta <= 0) return selection;
    return { ...selection, [groupId]: [...choices, { optionId, qty: 1 }] };
  }
  const qty = chosen.qty + delta;
  if (qty <= 0) return { ...selection, [groupId]: without(choices, optionId) };
  return {
    ...selection,
    [groupId]: choices.map((choice) => (choice === chosen ? { optionId, qty } : choice)),
  };
}

/** Whether the groups that share this one's pool have used up its credits. */
export function poolAtCap(
  selection: ModifierSelection,
  groups: readonly EffectiveModifierGroup[],
  { creditPoolId, creditPoolCredits }: EffectiveModifierGroup,
) {
  if (!creditPoolId || creditPoolCredits == null) return false;
  const used = groups
    .filter((group) => group.creditPoolId === creditPoolId)
    .reduce((units, { groupId }) => units + groupUnits(selection[groupId]), 0);
  return used >= creditPoolCredits;
}
