import type { Failure } from '@/core/errors/failure';
import { Button, FailureNote } from '@/ui';
import { useLeaveForm } from '@/ui/sheet/typedWork';

type PartFormActionsProps = {
  /** "Agregar nivel" */
  addLabel: string;
  isEditing: boolean;
  form: { failure: Failure | null; isPending: boolean; submit: () => void };
  disabled?: boolean;
  onCancel: () => void;
};

/** The end of the form on a part of the program. */
export function PartFormActions({
  addLabel,
  isEditing,
  form,
  disabled = false,
  onCancel,
}: PartFormActionsProps) {
  const leaveForm = useLeaveForm();
  return (
    <>
      <FailureNote failure={form.failure} />
      <Button
        title={isEditing ? 'Guardar cambios' : addLabel}
        variant="ghost"
        loading={form.isPending}
        disabled={disabled}
        onPress={form.submit}
      />
      {isEditing ? (
        <Button
          title="Cancelar"
          variant="ghost"
          disabled={form.isPending}
          onPress={() => leaveForm(onCancel)}
        />
      ) : null}
    </>
  );
}
