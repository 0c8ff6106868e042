import { Button } from '../button/Button';
import { confirmDestructive } from '../dialog/confirmDestructive';

export type RecordDeletion = {
  title: string;
  /** What goes with the record. */
  message: string;
  confirmLabel?: string;
  cancelLabel?: string;
};

type DeleteRecordButtonProps = {
  deletion: RecordDeletion;
  form: { isPending: boolean; isDeleting: boolean; remove: () => void };
};

export const DeleteRecordButton = ({ deletion, form }: DeleteRecordButtonProps) => (
  <Button
    title={deletion.title}
    variant="ghost"
    loading={form.isDeleting}
    disabled={form.isPending}
    onPress={() =>
      confirmDestructive({ confirmLabel: 'Eliminar', ...deletion, onConfirm: form.remove })
    }
  />
);
