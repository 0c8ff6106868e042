/*
 * Binds the general record form to the assignment of a modifier group to one product, with its
 * starting fields, its reader and its writes.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { assignmentWrites } from '@/domain/catalog/modifiers/productModifierQueries';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { assignmentFields, readAssignment } from './assignmentFields';

/**
 * Taken from the hook's result, so the sections that receive the form follow it when the hook
 * changes.
 */
export type ModifierAssignForm = ReturnType<typeof useModifierAssignForm>;

/**
 * An undefined assignment is passed on as it is, both as the record and to the function that makes
 * the starting fields.
 */
export const useModifierAssignForm = (
  productId: string,
  assignment: ProductModifierGroup | undefined,
  onClose: () => void,
) =>
  useRecordSheet({
    record: assignment,
    writes: assignmentWrites(productId),
    fields: assignmentFields(assignment),
    read: readAssignment,
    onClose,
  });
