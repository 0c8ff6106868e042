/*
 * Connects the group form to `useRecordSheet`, with the starting fields of a new or existing group
 * and the check that turns them into what is written.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { modifierGroupWrites } from '@/domain/catalog/modifiers/modifierGroupQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { typedCount } from '../typedCount';

export type ModifierGroupFormProps = {
  /** Missing for a new one. */
  group?: ModifierGroup;
  onClose: () => void;
  onSaved: (group: ModifierGroup) => void;
};

export const useModifierGroupForm = ({ group, onClose, onSaved }: ModifierGroupFormProps) =>
  useRecordSheet({
    record: group,
    writes: modifierGroupWrites,
    fields: {
      name: group?.name ?? '',
      description: group?.description ?? '',
      ticketPriority: String(group?.ticketPriority ?? 1),
      isActive: group?.isActive ?? true,
    },
    // Returns either a problem or the values to write. A blank description becomes null, and an
    // emptied priority falls back to 1, the same value a new group starts with.
    read(fields) {
      const name = fields.name.trim();
      if (!name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      return {
        ...fields,
        name,
        description: fields.description.trim() || null,
        ticketPriority: fields.ticketPriority ? typedCount(fields.ticketPriority) : 1,
      };
    },
    onClose,
    onSaved,
  });
