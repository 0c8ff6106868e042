/*
 * Keeps the chosen options of a product in step with the variant, the dining mode and the
 * catalogue's modifiers. The groups on offer are worked out anew on each render, while the
 * selection is state that is corrected during rendering as soon as one of those three differs from
 * what it was last filled for. Taps then change it through `toggle` and `step`, and the units are
 * added up by credit pool for display next to the free quotas.
 */
import { useState } from 'react';
import { groupUnits } from '@/domain/catalog/modifier-selection/groupRules';
import { resolveEffectiveGroups } from '@/domain/catalog/modifier-selection/resolveEffectiveGroups';
import {
  applyStep,
  applyToggle,
  applyToggleIngredient,
} from '@/domain/catalog/modifier-selection/selection';
import type {
  EffectiveModifierGroup,
  ModifierSelection,
} from '@/domain/catalog/modifier-selection/types';
import type { ModifierBundle } from '@/domain/catalog/modifiers/types';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { LineEditSeed } from '../types';
import { freeQuotasFor } from './configuredLine';
import {
  getVariantDependentGroupIds,
  withDefaultOptions,
  withoutGoneOptions,
} from './modifierDefaults';

/** What the groups depend on. */
type Sale = {
  modifiers: ModifierBundle | undefined;
  /** A plain product may still have the rules of sizes that it was sold in before. */
  hasVariants: boolean;
  variantId: string | null;
  diningMode: DiningMode;
};

/** The options that are chosen, and those that can be. */
export function useModifierSelection(sale: Sale, editing?: LineEditSeed) {
  const { modifiers, hasVariants, variantId, diningMode } = sale;
  const [selection, setSelection] = useState(editing?.selection ?? {});
  // Undefined at first, which never equals a `variantId` of string or null, so the first render
  // always fills the selection.
  const [filledFor, setFilledFor] = useState<Sale>();

  const offered = resolveEffectiveGroups(modifiers, variantId, diningMode);
  const groups = offered.filter(({ displayMode }) => displayMode !== 'INFO_ONLY');
  // While no variant is chosen, groups that depend on one are locked and get no defaults. Choosing
  // the variant makes it another sale, and they are filled then.
  const waiting =
    hasVariants && !variantId ? getVariantDependentGroupIds(modifiers) : new Set<string>();
  const isLocked = ({ pmgId }: EffectiveModifierGroup) => waiting.has(pmgId);

  // A line keeps what was ordered, even where that was nothing, until it becomes another variant.
  const isAsOrdered = editing?.variantId === variantId;
  const isSameSale =
    filledFor?.modifiers === modifiers &&
    filledFor?.variantId === variantId &&
    filledFor?.diningMode === diningMode;
  if (!isSameSale) {
    // Has to be set along with the selection: without it each render would find a different sale
    // and set state again without end.
    setFilledFor(sale);
    // For a new line `editing?.variantId` is undefined, so it never counts as ordered and gets its
    // defaults. An edited line fills nothing, but options that are gone are still taken out.
    const toFill = isAsOrdered ? [] : groups.filter((group) => !isLocked(group));
    setSelection((chosen) => withDefaultOptions(withoutGoneOptions(chosen, groups), toFill));
  }

  return {
    selection,
    groups,
    infoGroups: offered.filter(({ displayMode }) => displayMode === 'INFO_ONLY'),
    isLocked,
    creditsByPool: freeQuotasFor(groups).byPool,
    unitsByPool: countUnitsByPool(groups, selection),
    toggle: (group: EffectiveModifierGroup, optionId: string) =>
      setSelection((chosen) =>
        group.ingredientMode
          ? applyToggleIngredient(chosen, group.groupId, optionId)
          : applyToggle(chosen, group, optionId),
      ),
    // Takes all the groups, not just its own, and works on the latest selection, so quick taps
    // build on each other.
    step: (group: EffectiveModifierGroup, optionId: string, delta: number) =>
      setSelection((chosen) => applyStep(chosen, group, optionId, delta, groups)),
  };
}

/**
 * Two groups of one pool with 2 and 1 units give that pool 3. Groups without a pool are left out,
 * and a pool with nothing chosen has 0.
 */
function countUnitsByPool(groups: readonly EffectiveModifierGroup[], selection: ModifierSelection) {
  const units: Record<string, number> = {};
  for (const { groupId, creditPoolId } of groups) {
    if (creditPoolId) {
      units[creditPoolId] = (units[creditPoolId] ?? 0) + groupUnits(selection[groupId]);
    }
  }
  return units;
}

export type ModifierChooser = ReturnType<typeof useModifierSelection>;
