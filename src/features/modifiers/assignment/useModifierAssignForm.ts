import { useState } from 'react';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useAssignModifierGroup,
  useUnassignModifierGroup,
  useUpdateAssignment,
} from '@/domain/catalog/modifiers/productModifierQueries';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { type AssignmentFields, assignmentFields, readRules } from './assignmentFields';

export type ModifierAssignForm = ReturnType<typeof useModifierAssignForm>;

export function useModifierAssignForm(
  productId: string,
  assignment: ProductModifierGroup | undefined,
  onDone: () => void,
) {
  const [fields, setFields] = useState(() => assignmentFields(assignment));
  const assigning = useAssignModifierGroup(productId);
  const updating = useUpdateAssignment(productId);
  const removing = useUnassignModifierGroup(productId);
  const { error, setError, finish } = useSheetWrites(onDone);
  const isPending = assigning.isPending || updating.isPending;

  function submit() {
    if (isPending || removing.isPending) return;
    const { error: mistake, rules } = readRules(fields);
    if (!rules) return setError(mistake);
    const { modifierGroupId } = fields;
    if (assignment) void finish(updating.mutateAsync({ id: assignment.id, input: rules }));
    else if (modifierGroupId) void finish(assigning.mutateAsync({ ...rules, modifierGroupId }));
    else setError('Elegí un grupo de modificadores.');
  }

  return {
    fields,
    change: (changes: Partial<AssignmentFields>) =>
      setFields((before) => ({ ...before, ...changes })),
    error,
    submit,
    remove: () => assignment && void finish(removing.mutateAsync(assignment.id)),
    isPending,
    isRemoving: removing.isPending,
  };
}
