import { showDialog } from './showDialog';

type DestructiveConfirmation = {
  title: string;
  message: string;
  confirmLabel: string;
  cancelLabel?: string;
  onConfirm: () => void;
};

/** Asks before something is deleted or discarded. Returns at once. */
export function confirmDestructive({
  cancelLabel = 'Volver',
  onConfirm,
  ...texts
}: DestructiveConfirmation) {
  void showDialog({ ...texts, cancelLabel, isDestructive: true }).then((isConfirmed) => {
    if (isConfirmed) onConfirm();
  });
}
