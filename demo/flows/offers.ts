import type { DiningMode, ModifierAssignment, ModifierOption, Variant } from '../records/catalog';
import { findIn, type State } from '../state';
import { optionsOf } from './modifierGroups';
import { assignmentsOf } from './productModifiers';

/** What the rules and prices of a sale depend on. Sales from outside have no branch prices. */
export type SaleKind = { diningMode: DiningMode; locationId?: string };

/** A group of options with the rules of one sale. */
export type Offer = ModifierAssignment & {
  options: ModifierOption[];
  /** Those of its pool, if it has one. */
  freeUnits: number;
};

/** What goes with the variant in such a sale: its own rules beat those of the dining mode. */
export const offersIn = (state: State, variant: Variant, { diningMode }: SaleKind): Offer[] =>
  assignmentsOf(state, variant.productId)
    .filter(
      (one) =>
        state.modifierGroups.get(one.modifierGroupId)?.isActive && one.displayMode !== 'INFO_ONLY',
    )
    .map((assignment) => {
      const ofMode = findIn(
        state.modeRules,
        (rule) => rule.productModifierGroupId === assignment.id && rule.diningMode === diningMode,
      );
      const ofVariant = findIn(
        state.variantRules,
        (rule) =>
          rule.productModifierGroupId === assignment.id && rule.productVariantId === variant.id,
      );
      const inForce = (name: 'minSelect' | 'maxSelect' | 'freeIncludedQuantity'): number =>
        ofVariant?.[name] ?? ofMode?.[name] ?? assignment[name];
      const { creditPoolId, modifierGroupId } = assignment;
      return {
        ...assignment,
        minSelect: inForce('minSelect'),
        maxSelect: inForce('maxSelect'),
        options: optionsOf(state, ofVariant?.modifierGroupIdOverride ?? modifierGroupId).filter(
          ({ isActive }) => isActive,
        ),
        freeUnits: creditPoolId
          ? creditsOf(state, creditPoolId, variant.id)
          : inForce('freeIncludedQuantity'),
      };
    });

function creditsOf(state: State, poolId: string, variantId: string): number {
  const own = findIn(
    state.poolVariantRules,
    (rule) => rule.creditPoolId === poolId && rule.productVariantId === variantId,
  );
  return own?.credits ?? state.creditPools.get(poolId)?.credits ?? 0;
}
