import type { EffectiveModifierGroup, ModifierChoice } from './types';

const FEW_OPTIONS = 5;

type Limits = Pick<EffectiveModifierGroup, 'minSelect' | 'required'>;

type Kind = Pick<EffectiveModifierGroup, 'allowMultiple' | 'minSelect' | 'maxSelect'>;

/**
 * Each option has a quantity, with plus and minus. A rule that asks for two options needs it, whatever
 * else was stored: nobody could sell the product otherwise.
 */
export const isMultiStepper = ({ allowMultiple, minSelect, maxSelect }: Kind) =>
  maxSelect > 1 && (allowMultiple || minSelect > 1);

/** Another option replaces the chosen one. Where several may be chosen, but none twice, each is ticked by itself. */
export const isSingleSelect = ({ maxSelect }: Pick<Kind, 'maxSelect'>) => maxSelect <= 1;

export const groupUnits = (choices: readonly ModifierChoice[] = []) =>
  choices.reduce((units, { qty }) => units + qty, 0);

/** Whether the group keeps the line from being added. One that nobody has to use must be finished once begun. */
export const isGroupUnmet = ({ required, minSelect }: Limits, units: number) =>
  required ? units < Math.max(minSelect, 1) : units > 0 && units < minSelect;

/** What another variant or dining mode allowed may be too much for this one. */
export const isGroupOverfull = (
  { ingredientMode, maxSelect }: Pick<EffectiveModifierGroup, 'ingredientMode' | 'maxSelect'>,
  units: number,
) => !ingredientMode && maxSelect > 0 && units > maxSelect;

export const isCollapsible = ({ displayMode }: Pick<EffectiveModifierGroup, 'displayMode'>) =>
  displayMode !== 'ALWAYS_VISIBLE';

const mustBeUsed = ({ required, minSelect }: Limits) => required || minSelect > 0;

export function defaultOpen(group: EffectiveModifierGroup) {
  if (!isCollapsible(group)) return true;
  if (group.displayMode === 'HIDDEN_UNTIL_EXPAND') return false;
  return mustBeUsed(group) || group.options.length <= FEW_OPTIONS;
}

/** The one group that is open at first, beside those that always are. */
export function firstOpenModifierGroup(groups: readonly EffectiveModifierGroup[]): string | null {
  const collapsible = groups.filter(isCollapsible);
  const first = collapsible.find(mustBeUsed) ?? collapsible.find(defaultOpen);
  return first?.groupId ?? null;
}
