import { useSheetPart } from '@/core/forms/sheetParts';
import { useSavedFields } from '@/core/forms/useSavedFields';
import type { VariantRule } from '@/domain/catalog/modifiers/types';
import {
  useDeleteVariantRule,
  useUpsertVariantRule,
} from '@/domain/catalog/modifiers/variantRuleQueries';
import { numberTexts, overrideNumbers } from './overrideNumbers';
import { tellOutcome } from './tellOutcome';

export type VariantOverride = {
  pmgId: string;
  variantId: string;
  variantName: string;
  rule: VariantRule | undefined;
};

export function useVariantOverrideRow({ pmgId, variantId, variantName, rule }: VariantOverride) {
  const form = useSavedFields({
    ruleId: rule?.id ?? '',
    groupOverride: rule?.modifierGroupIdOverride ?? '',
    ...numberTexts(rule),
  });
  const upsert = useUpsertVariantRule(pmgId);
  const del = useDeleteVariantRule(pmgId);
  const save = () =>
    tellOutcome(
      upsert.mutateAsync({
        productVariantId: variantId,
        ...overrideNumbers(form.fields),
        modifierGroupIdOverride: form.fields.groupOverride || null,
      }),
      `Regla de "${variantName}" guardada`,
    );
  useSheetPart({ isChanged: form.isChanged, save });
  return {
    ...form,
    upsert,
    del,
    save,
    clear: () =>
      rule && void tellOutcome(del.mutateAsync(rule.id), `Regla de "${variantName}" quitada`),
  };
}
