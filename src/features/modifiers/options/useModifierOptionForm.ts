import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useCreateModifierOption,
  useDeleteModifierOption,
  useUpdateModifierOption,
} from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';

export type ModifierOptionFormProps = {
  groupId: string;
  /** Missing for a new one. */
  option?: ModifierOption;
  onClose: () => void;
};

export function useModifierOptionForm({ groupId, option, onClose }: ModifierOptionFormProps) {
  const { fields, changes, change } = useRecordForm({
    name: option?.name ?? '',
    description: option?.description ?? '',
    label: option?.label ?? '',
    /** Digits, after a "-" for a discount. */
    priceDelta: wholePesosText(option?.priceDelta ?? 0),
    isDefault: option?.isDefault ?? false,
    isActive: option?.isActive ?? true,
    /** Empty for none. */
    linkedVariantId: option?.linkedVariantId ?? '',
  });
  const creating = useCreateModifierOption(groupId);
  const updating = useUpdateModifierOption(groupId);
  const deleting = useDeleteModifierOption(groupId);
  const { error, setError, finish } = useSheetWrites(onClose);
  const isPending = creating.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const name = fields.name.trim();
    if (!name) return setError('El nombre es obligatorio.');
    const input = {
      ...fields,
      name,
      description: fields.description.trim() || null,
      label: fields.label.trim() || null,
      // Neither an empty field nor a lone "-" is an amount.
      priceDelta: Number(fields.priceDelta) || 0,
      linkedVariantId: fields.linkedVariantId || null,
    };
    const touched = touchedOnly(input, changes);
    if (!option) void finish(creating.mutateAsync(input));
    else if (Object.keys(touched).length === 0) onClose();
    else void finish(updating.mutateAsync({ id: option.id, input: touched }));
  }

  return {
    fields,
    change,
    error,
    submit,
    remove: () => option && void finish(deleting.mutateAsync(option.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}
