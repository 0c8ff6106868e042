/*
 * Offers the preset rules as chips and writes the chosen preset's fields into the assignment form.
 */
import { ChipGroup } from '@/ui';
import { matchingPreset, offeredPresets } from './rulePresets';
import type { ModifierAssignForm } from './useModifierAssignForm';

/** The usual rules, each one tap away. */
export function ModifierRuleCards({ form }: { form: ModifierAssignForm }) {
  // Labels double as chip values, so two presets must not share one. Null marks rules that match
  // no preset, and a choice without a match changes nothing.
  const presets = offeredPresets(form.fields);
  return (
    <ChipGroup
      label="Regla de selección"
      value={matchingPreset(form.fields)?.label ?? null}
      options={presets.map(({ label }) => ({ value: label, label }))}
      onChange={(chosen) =>
        form.change(presets.find(({ label }) => label === chosen)?.fields ?? {})
      }
      borderWidth={1}
      borderStyle="dashed"
      collapseOnSelect
      initialExpanded={false}
    />
  );
}
