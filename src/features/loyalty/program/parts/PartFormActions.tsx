/*
 * Ends a part's form with its failure, the submit button and, while a stored part is edited, a way
 * to cancel, which is locked as long as the write runs.
 */
import type { Failure } from '@/core/errors/failure';
import { Button, CancelFormButton, FailureNote } from '@/ui';

type PartFormActionsProps = {
  /** "Agregar nivel" */
  addLabel: string;
  isEditing: boolean;
  /**
   * Fits what the forms have left of useRecordSheet after taking out fields and change.
   */
  form: { failure: Failure | null; isPending: boolean; submit: () => void };
  disabled?: boolean;
  onCancel: () => void;
};

/** The end of the form on a part of the program. */
export const PartFormActions = ({
  addLabel,
  isEditing,
  form,
  disabled = false,
  onCancel,
}: PartFormActionsProps) => (
  <>
    <FailureNote failure={form.failure} />
    <Button
      title={isEditing ? 'Guardar cambios' : addLabel}
      variant="ghost"
      sendsTyped
      loading={form.isPending}
      disabled={disabled}
      onPress={form.submit}
    />
    {isEditing ? <CancelFormButton disabled={form.isPending} onPress={onCancel} /> : null}
  </>
);
