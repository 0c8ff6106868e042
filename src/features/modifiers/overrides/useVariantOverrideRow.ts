/*
 * Holds one variant's exception to a modifier group's rule: the number texts and the group that
 * replaces the base one. The range is checked before anything is sent, and the surrounding sheet
 * calls save through useSheetPart. Deleting the rule goes its own way through clear, without the
 * sheet.
 */
import { useSheetPart } from '@/core/forms/sheetParts';
import { useSavedFields } from '@/core/forms/useSavedFields';
import type { VariantRule } from '@/domain/catalog/modifiers/types';
import {
  useDeleteVariantRule,
  useUpsertVariantRule,
} from '@/domain/catalog/modifiers/variantRuleQueries';
import {
  type GeneralRange,
  numberTexts,
  overrideNumbers,
  overrideProblem,
} from './overrideNumbers';
import { refuse, tellOutcome } from './tellOutcome';

export type VariantOverride = {
  pmgId: string;
  general: GeneralRange;
  variantId: string;
  variantName: string;
  rule: VariantRule | undefined;
};

export function useVariantOverrideRow({
  pmgId,
  general,
  variantId,
  variantName,
  rule,
}: VariantOverride) {
  const form = useSavedFields({
    ruleId: rule?.id ?? '',
    groupOverride: rule?.modifierGroupIdOverride ?? '',
    ...numberTexts(rule),
  });
  const upsert = useUpsertVariantRule(pmgId);
  const del = useDeleteVariantRule(pmgId);
  // The whole rule is sent each time, so an emptied field is written as null and inherits again.
  // Only the numbers are checked; a rule that just replaces the group has null for all three.
  async function save() {
    const problem = overrideProblem(form.fields, general);
    if (problem) return refuse(variantName, problem);
    return tellOutcome(
      upsert.mutateAsync({
        productVariantId: variantId,
        ...overrideNumbers(form.fields),
        modifierGroupIdOverride: form.fields.groupOverride || null,
      }),
      `Regla de "${variantName}" guardada`,
    );
  }
  useSheetPart({ isChanged: form.isChanged, save });
  return {
    ...form,
    upsert,
    del,
    save,
    // Takes the replacement group away together with the numbers, and does nothing when no rule is
    // stored.
    clear: () =>
      rule && void tellOutcome(del.mutateAsync(rule.id), `Regla de "${variantName}" quitada`),
  };
}
