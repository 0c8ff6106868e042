import { showErrorToast } from '@/core/errors/errorToast';
import { useSavedFields } from '@/core/forms/useSavedFields';
import { addToast } from '@/core/notices/addToast';
import { DINING_MODE_LABELS, type DiningMode } from '@/domain/labels/diningModeLabels';
import { useDeleteModeRule, useUpsertModeRule } from '@/domain/modifiers/modeRuleQueries';
import type { ModeRule } from '@/domain/modifiers/types';
import { numberTexts, overrideNumbers } from './overrideNumbers';

export type ModeOverride = { pmgId: string; mode: DiningMode; rule: ModeRule | undefined };

export function useModeOverrideRow({ pmgId, mode, rule }: ModeOverride) {
  const form = useSavedFields({ ruleId: rule?.id ?? '', ...numberTexts(rule) });
  const upsert = useUpsertModeRule(pmgId);
  const del = useDeleteModeRule(pmgId);
  const label = DINING_MODE_LABELS[mode];
  const outcome = (done: string) => ({
    onSuccess: () => addToast({ title: `Override de ${label} ${done}`, color: 'success' }),
    onError: showErrorToast,
  });
  return {
    ...form,
    label,
    upsert,
    del,
    save: () =>
      upsert.mutate({ diningMode: mode, ...overrideNumbers(form.fields) }, outcome('guardado')),
    clear: () => rule && del.mutate(rule.id, outcome('quitado')),
  };
}
