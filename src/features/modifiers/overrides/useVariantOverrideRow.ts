import { showErrorToast } from '@/core/errors/errorToast';
import { useSavedFields } from '@/core/forms/useSavedFields';
import { addToast } from '@/core/notices/addToast';
import type { VariantRule } from '@/domain/modifiers/types';
import { useDeleteVariantRule, useUpsertVariantRule } from '@/domain/modifiers/variantRuleQueries';
import { numberTexts, overrideNumbers } from './overrideNumbers';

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
  const outcome = (done: string) => ({
    onSuccess: () => addToast({ title: `Regla de "${variantName}" ${done}`, color: 'success' }),
    onError: showErrorToast,
  });
  return {
    ...form,
    upsert,
    del,
    save: () =>
      upsert.mutate(
        {
          productVariantId: variantId,
          ...overrideNumbers(form.fields),
          modifierGroupIdOverride: form.fields.groupOverride || null,
        },
        outcome('guardada'),
      ),
    clear: () => rule && del.mutate(rule.id, outcome('quitada')),
  };
}
