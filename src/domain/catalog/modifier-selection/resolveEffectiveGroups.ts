/*
 * Turns a product's modifier bundle into the groups that apply to one variant and dining mode.
 * Matching rules are first indexed by the assignment they change; each assigned group then takes
 * its numbers from them, its name and options from the group the variant may put in its place, and
 * its credits from its pool.
 */
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type {
  ModeRule,
  ModifierBundle,
  ModifierBundleOption,
  ModifierOption,
  VariantRule,
} from '../modifiers/types';
import type { EffectiveModifierGroup } from './types';

type Numbers = Pick<EffectiveModifierGroup, 'minSelect' | 'maxSelect' | 'freeIncludedQuantity'>;

/** The groups that a product offers in one sale. The variant's rules beat those of the dining mode. */
export function resolveEffectiveGroups(
  bundle: ModifierBundle | null | undefined,
  variantId: string | null,
  diningMode: DiningMode | null,
): EffectiveModifierGroup[] {
  if (!bundle) return [];
  const modeRules = byAssignment(bundle.modeRules.filter((rule) => rule.diningMode === diningMode));
  const variantRules = byAssignment(
    bundle.variantRules.filter((rule) => rule.productVariantId === variantId),
  );
  // Later entries replace earlier ones, so the variant's credits must follow the pool's own: 5
  // instead of 3 for "familiar" in the tests.
  const credits = new Map([
    ...bundle.pools.map((pool) => [pool.id, pool.credits] as const),
    ...bundle.poolVariantRules
      .filter((rule) => rule.productVariantId === variantId)
      .map((rule) => [rule.creditPoolId, rule.credits] as const),
  ]);
  const contents = new Map(
    [...bundle.groups, ...bundle.overrideGroups].map((group) => [group.modifierGroupId, group]),
  );

  return bundle.groups.map(({ modifierGroupId, ...group }) => {
    const variantRule = variantRules.get(group.pmgId);
    const groupId = variantRule?.modifierGroupIdOverride || modifierGroupId;
    const content = contents.get(groupId);
    // The numbers in force must come after the spread group, or the assignment's own would win. A
    // group without a known pool gets null credits, which poolAtCap takes as no limit.
    return {
      ...group,
      ...numbersInForce(group, modeRules.get(group.pmgId), variantRule),
      groupId,
      name: content?.name || group.name,
      creditPoolCredits: credits.get(group.creditPoolId ?? '') ?? null,
      options: content?.options.map(bundleOptionToModifierOption) ?? [],
    };
  });
}

export const bundleOptionToModifierOption = (option: ModifierBundleOption): ModifierOption => ({
  ...option,
  isActive: true,
});

const byAssignment = <Rule extends ModeRule | VariantRule>(rules: readonly Rule[]) =>
  new Map(rules.map((rule) => [rule.productModifierGroupId, rule]));

/** 0 replaces a number, null leaves it as it is. */
function numbersInForce(assignment: Numbers, mode?: ModeRule, variant?: VariantRule): Numbers {
  // Looked up for each number on its own, so a variant that sets just maxSelect still leaves
  // minSelect to the dining mode.
  const inForce = (name: keyof Numbers) => variant?.[name] ?? mode?.[name] ?? assignment[name];
  return {
    minSelect: inForce('minSelect'),
    maxSelect: inForce('maxSelect'),
    freeIncludedQuantity: inForce('freeIncludedQuantity'),
  };
}
