import { Button } from '../button/Button';
import { confirmDestructive } from '../dialog/confirmDestructive';

export type RecordDeletion = {
  title: string;
  /** Where the button says it in other words than the question. */
  buttonLabel?: string;
  /** What goes with the record. */
  message: string;
  confirmLabel?: string;
};

type DeleteRecordButtonProps = {
  deletion: RecordDeletion;
  form: { isPending: boolean; isDeleting: boolean; remove: () => void };
};

export const DeleteRecordButton = ({
  deletion: { buttonLabel, ...deletion },
  form,
}: DeleteRecordButtonProps) => (
  <Button
    title={buttonLabel ?? deletion.title}
    variant="dangerText"
    loading={form.isDeleting}
    disabled={form.isPending}
    onPress={() =>
      confirmDestructive({ confirmLabel: 'Eliminar', ...deletion, onConfirm: form.remove })
    }
  />
);
