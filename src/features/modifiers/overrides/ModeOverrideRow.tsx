/*
 * Joins useModeOverrideRow to OverrideFields for one dining mode: the fields pass straight
 * through, and the two writes become busy flags.
 */
import { OverrideFields } from './OverrideFields';
import { type ModeOverride, useModeOverrideRow } from './useModeOverrideRow';

export function ModeOverrideRow(override: ModeOverride) {
  const { label, upsert, del, ...row } = useModeOverrideRow(override);
  return (
    <OverrideFields
      {...row}
      title={label}
      hasRule={override.rule !== undefined}
      isSaving={upsert.isPending}
      isClearing={del.isPending}
    />
  );
}
