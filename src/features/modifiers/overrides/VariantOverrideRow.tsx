/*
 * Shows the exception for one product variant: the shared number fields and, where other groups
 * are on offer, a picker for the group used in place of the base one. State and writes come from
 * useVariantOverrideRow.
 */
import { Select } from '@/ui';
import { OverrideFields } from './OverrideFields';
import { useVariantOverrideRow, type VariantOverride } from './useVariantOverrideRow';

type VariantOverrideRowProps = VariantOverride & {
  groupOverrideOptions: readonly { value: string; label: string }[];
};

export function VariantOverrideRow({ groupOverrideOptions, ...override }: VariantOverrideRowProps) {
  // The picker says null for no choice and the field says '', so the value is translated both
  // ways.
  const { upsert, del, ...row } = useVariantOverrideRow(override);
  return (
    <OverrideFields
      {...row}
      title={override.variantName}
      hasRule={override.rule !== undefined}
      isSaving={upsert.isPending}
      isClearing={del.isPending}
    >
      {groupOverrideOptions.length > 0 ? (
        <Select
          label="Usar otras opciones para esta presentación"
          placeholder="Usar el grupo base"
          allowClear
          value={row.fields.groupOverride || null}
          options={groupOverrideOptions}
          onChange={(chosen) => row.change({ groupOverride: chosen ?? '' })}
        />
      ) : null}
    </OverrideFields>
  );
}
