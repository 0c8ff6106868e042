import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import {
  useAssignModifierGroup,
  useUnassignModifierGroup,
  useUpdateAssignment,
} from '@/domain/modifiers/productModifierQueries';
import type { ProductModifierGroup } from '@/domain/modifiers/types';
import { type AssignmentFields, assignmentFields, readRules } from './assignmentFields';

export type ModifierAssignForm = ReturnType<typeof useModifierAssignForm>;

export function useModifierAssignForm(
  productId: string,
  assignment: ProductModifierGroup | undefined,
  onDone: () => void,
) {
  const [fields, setFields] = useState(() => assignmentFields(assignment));
  const [error, setError] = useState<string | null>(null);
  const assigning = useAssignModifierGroup(productId);
  const updating = useUpdateAssignment(productId);
  const removing = useUnassignModifierGroup(productId);
  const isPending = assigning.isPending || updating.isPending;
  const isBusy = isPending || removing.isPending;
  const outcome = {
    onSuccess: onDone,
    onError: (failure: unknown) => setError(errorText(failure)),
  };

  function submit() {
    if (isBusy) return;
    const { error: mistake, rules } = readRules(fields);
    if (!rules) return setError(mistake);
    setError(null);
    const { modifierGroupId } = fields;
    if (assignment) updating.mutate({ id: assignment.id, input: rules }, outcome);
    else if (modifierGroupId) assigning.mutate({ ...rules, modifierGroupId }, outcome);
    else setError('Elegí un grupo de modificadores.');
  }

  function remove() {
    if (isBusy || !assignment) return;
    setError(null);
    removing.mutate(assignment.id, outcome);
  }

  return {
    fields,
    change: (changes: Partial<AssignmentFields>) =>
      setFields((before) => ({ ...before, ...changes })),
    error,
    submit,
    remove,
    isPending,
    isRemoving: removing.isPending,
  };
}
