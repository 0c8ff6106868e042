/*
 * Deletes a printer and then shows a toast whose action restores it. A failed deletion rejects out
 * of `remove`, for the caller to handle, while a failed restore ends here as an error toast.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { useDeletePrinter, useRestorePrinter } from '@/printing/server-printers/printerQueries';

/** Deletes a printer, and offers to bring it back. */
export function usePrinterDeletion(printer: BackendPrinter | undefined) {
  const deleting = useDeletePrinter();
  const { mutateAsync: restore } = useRestorePrinter();

  // Catches its own errors because the toast's action drops the promise, leaving nobody else to
  // report them.
  async function bringBack(id: string) {
    try {
      await restore(id);
      addToast({ title: 'Impresora restaurada', color: 'success' });
    } catch (error) {
      showErrorToast(error);
    }
  }

  async function remove() {
    if (!printer) return;
    // Awaited first, so undo is offered only for a deletion that went through.
    await deleting.mutateAsync(printer.id);
    addToast({
      title: 'Impresora eliminada',
      description: printer.name,
      action: { label: 'Deshacer', onPress: () => void bringBack(printer.id) },
    });
  }

  return { remove, isDeleting: deleting.isPending };
}
