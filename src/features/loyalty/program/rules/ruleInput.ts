/*
 * Turns a rule into the texts of its form and back. A new rule starts as the exclusion of a
 * product, with 2 ready as its multiplier.
 */
import type { LoyaltyRule, LoyaltyRuleInput } from '@/domain/guests/loyalty/types';
import { numberText, typedNumber } from '../numberTexts';

export const ruleFields = (rule?: LoyaltyRule) => ({
  ruleType: rule?.ruleType ?? ('EXCLUSION' as LoyaltyRule['ruleType']),
  scope: rule?.scope ?? ('PRODUCT' as LoyaltyRule['scope']),
  productId: rule?.productId ?? '',
  categoryId: rule?.categoryId ?? '',
  multiplier: numberText(rule?.multiplier ?? 2),
});

type RuleFields = ReturnType<typeof ruleFields>;

/** What is sent, or what is missing. */
export function readRule(fields: RuleFields): LoyaltyRuleInput | string {
  const { ruleType, scope, productId, categoryId, multiplier } = fields;
  // Without its target a rule would match nothing, or everything.
  if (scope === 'PRODUCT' && !productId) return 'Elegí un producto.';
  if (scope === 'CATEGORY' && !categoryId) return 'Elegí una categoría.';
  // Spreading false adds no key, so a productId left from before is gone once the scope is
  // CATEGORY. An empty multiplier counts as 1.
  return {
    ruleType,
    scope,
    ...(scope === 'PRODUCT' && { productId }),
    ...(scope === 'CATEGORY' && { categoryId }),
    ...(ruleType === 'EARN_MULTIPLIER' && { multiplier: typedNumber(multiplier) ?? 1 }),
  };
}
