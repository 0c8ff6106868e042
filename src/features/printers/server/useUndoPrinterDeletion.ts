/*
 * Returns a function to call once a printer has been deleted: it shows the toast, and the toast's
 * action restores the printer by its id. It deletes nothing itself.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { useRestorePrinter } from '@/printing/server-printers/printerQueries';

/** Tells that a printer was deleted, and offers to bring it back. */
export function useUndoPrinterDeletion() {
  const { mutateAsync: restore } = useRestorePrinter();

  // Reports both outcomes as toasts, since the action that calls it does not wait for the promise.
  async function bringBack(id: string) {
    try {
      await restore(id);
      addToast({ title: 'Impresora restaurada', color: 'success' });
    } catch (error) {
      showErrorToast(error);
    }
  }

  return ({ id, name }: BackendPrinter) =>
    addToast({
      title: 'Impresora eliminada',
      description: name,
      action: { label: 'Deshacer', onPress: () => void bringBack(id) },
    });
}
