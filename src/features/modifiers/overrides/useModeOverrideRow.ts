/*
 * Holds the typed exception for one dining mode, checks it and writes it. The stored rule becomes
 * texts for the fields, and save turns them back into numbers once overrideProblem finds nothing
 * wrong. The surrounding sheet gets save through useSheetPart, while clear deletes the stored rule
 * at once.
 */
import { useSheetPart } from '@/core/forms/sheetParts';
import { useSavedFields } from '@/core/forms/useSavedFields';
import { useDeleteModeRule, useUpsertModeRule } from '@/domain/catalog/modifiers/modeRuleQueries';
import type { ModeRule } from '@/domain/catalog/modifiers/types';
import { DINING_MODE_LABELS, type DiningMode } from '@/domain/orders/labels/diningModeLabels';
import {
  type GeneralRange,
  numberTexts,
  overrideNumbers,
  overrideProblem,
} from './overrideNumbers';
import { refuse, tellOutcome } from './tellOutcome';

export type ModeOverride = {
  pmgId: string;
  general: GeneralRange;
  mode: DiningMode;
  rule: ModeRule | undefined;
};

export function useModeOverrideRow({ pmgId, general, mode, rule }: ModeOverride) {
  // ruleId has no input; it makes the saved values differ when another rule takes the place of
  // this one with the same numbers.
  const form = useSavedFields({ ruleId: rule?.id ?? '', ...numberTexts(rule) });
  const upsert = useUpsertModeRule(pmgId);
  const del = useDeleteModeRule(pmgId);
  const label = DINING_MODE_LABELS[mode];
  // False means that nothing was confirmed as saved, and a notice has said why.
  async function save() {
    const problem = overrideProblem(form.fields, general);
    if (problem) return refuse(label, problem);
    return tellOutcome(
      upsert.mutateAsync({ diningMode: mode, ...overrideNumbers(form.fields) }),
      `Override de ${label} guardado`,
    );
  }
  useSheetPart({ isChanged: form.isChanged, save });
  return {
    ...form,
    label,
    upsert,
    del,
    save,
    clear: () => rule && void tellOutcome(del.mutateAsync(rule.id), `Override de ${label} quitado`),
  };
}
