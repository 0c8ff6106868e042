/*
 * Builds option groups and the choices made in them from short strings; groups and options use
 * their names as ids, so the same words fit both sides.
 */
import type {
  EffectiveModifierGroup,
  ModifierSelection,
} from '@/domain/catalog/modifier-selection/types';

/** Options are written "Queso 1200", and are their own ids: "Queso". */
export const groupOf = (
  name: string,
  options: readonly string[],
  rules: Partial<EffectiveModifierGroup> = {},
): EffectiveModifierGroup => ({
  pmgId: name,
  groupId: name,
  name,
  minSelect: 0,
  maxSelect: 5,
  required: false,
  freeIncludedQuantity: 0,
  allowMultiple: true,
  ingredientMode: false,
  displayMode: 'AUTO',
  creditPoolId: null,
  creditPoolCredits: null,
  options: options.map((text, sortOrder) => {
    // "Queso 1200 *" is a default option at 1200, and "Queso" alone costs "0". A default needs its
    // price written out, since the star counts only as the third word.
    const [option = '', priceDelta = '0', mark] = text.split(' ');
    return {
      id: option,
      modifierGroupId: name,
      name: option,
      description: null,
      label: null,
      priceDelta,
      sortOrder,
      isActive: true,
      isDefault: mark === '*',
    };
  }),
  ...rules,
});

/** "Queso 2×Palta", in the order of choosing. */
export const pick = (choices: string) =>
  choices
    .split(' ')
    .filter(Boolean)
    .map((choice) => {
      // Reversed, the name comes first whether or not there is a quantity: "2×Palta" gives Palta
      // and 2, "Queso" gives Queso and 1.
      const [optionId = '', qty = '1'] = choice.split('×').reverse();
      return { optionId, qty: Number(qty) };
    });

/**
 * The keys are ids of groups; an empty string leaves its group with an empty list.
 */
export const selectionOf = (choices: Record<string, string>): ModifierSelection =>
  Object.fromEntries(Object.entries(choices).map(([group, chosen]) => [group, pick(chosen)]));
