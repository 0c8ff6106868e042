import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useCreateModifierGroup,
  useDeleteModifierGroup,
  useUpdateModifierGroup,
} from '@/domain/catalog/modifiers/modifierGroupQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { typedCount } from '../typedCount';

export type ModifierGroupFormProps = {
  /** Missing for a new one. */
  group?: ModifierGroup;
  onClose: () => void;
  onSaved: (group: ModifierGroup) => void;
};

export function useModifierGroupForm({ group, onClose, onSaved }: ModifierGroupFormProps) {
  const { fields, changes, change } = useRecordForm({
    name: group?.name ?? '',
    description: group?.description ?? '',
    ticketPriority: String(group?.ticketPriority ?? 1),
    isActive: group?.isActive ?? true,
  });
  const creating = useCreateModifierGroup();
  const updating = useUpdateModifierGroup();
  const deleting = useDeleteModifierGroup();
  const { error, setError, finish } = useSheetWrites(onClose);
  const isPending = creating.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const name = fields.name.trim();
    if (!name) return setError('El nombre es obligatorio.');
    const input = {
      name,
      description: fields.description.trim() || null,
      ticketPriority: fields.ticketPriority ? typedCount(fields.ticketPriority) : 1,
      isActive: fields.isActive,
    };
    const touched = touchedOnly(input, changes);
    if (!group) void finish(creating.mutateAsync(input), onSaved);
    else if (Object.keys(touched).length === 0) onSaved(group);
    else void finish(updating.mutateAsync({ id: group.id, input: touched }), onSaved);
  }

  return {
    fields,
    change,
    error,
    submit,
    remove: () => group && void finish(deleting.mutateAsync(group.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}
