import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useIsMounted } from '@/core/writes/useIsMounted';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import {
  type PrinterInput,
  useCreatePrinter,
  useUpdatePrinter,
} from '@/printing/server-printers/printerQueries';
import { usePrinterDeletion } from './usePrinterDeletion';

type Failure = { title: string; reason?: string };

type PrinterFields = ReturnType<typeof fieldsOf>;

export function usePrinterForm(printer: BackendPrinter | undefined, onDone: () => void) {
  const { fields, changes, change } = useRecordForm(fieldsOf(printer));
  const [error, setError] = useState<Failure | null>(null);
  const creating = useCreatePrinter();
  const updating = useUpdatePrinter();
  const deletion = usePrinterDeletion(printer);
  const isMounted = useIsMounted();
  const isPending = creating.isPending || updating.isPending;

  /** A failure shows in the form, or as a notice when somebody closed it meanwhile. */
  async function finish(write: Promise<unknown>, failedTitle: string) {
    setError(null);
    try {
      await write;
    } catch (failure) {
      if (isMounted()) setError({ title: failedTitle, reason: errorText(failure) });
      else showErrorToast(failure);
      return;
    }
    if (isMounted()) onDone();
  }

  function submit() {
    if (isPending || deletion.isDeleting) return;
    const input = inputOf(fields);
    if (!input.name) return setError({ title: 'El nombre es obligatorio.' });
    if (!printer) {
      const created = { ...input, type: 'NETWORK' } as const;
      return void finish(creating.mutateAsync(created), 'No se pudo crear la impresora.');
    }
    const touched: PrinterInput = touchedOnly(input, changes);
    // Somebody who saves has seen this station on the form.
    if (!printer.printStation) touched.printStation = input.printStation;
    if (Object.keys(touched).length === 0) return onDone();
    void finish(
      updating.mutateAsync({ id: printer.id, ...touched }),
      'No se pudieron guardar los cambios.',
    );
  }

  return {
    fields,
    change,
    error,
    submit,
    remove: () => void finish(deletion.remove(), 'No se pudo eliminar la impresora.'),
    isPending,
    isDeleting: deletion.isDeleting,
  };
}

const fieldsOf = (printer?: BackendPrinter) => ({
  name: printer?.name ?? '',
  printStation: printer?.printStation || 'CAJA',
  paperWidth: printer?.paperWidth ?? 'MM_80',
  connectionType: printer?.connectionType ?? 'WIFI',
  ipAddress: printer?.ipAddress ?? '',
  hasAutoCutter: printer?.hasAutoCutter ?? true,
  isDefault: printer?.isDefault ?? false,
});

function inputOf({ ipAddress, ...fields }: PrinterFields) {
  const address = ipAddress.trim();
  return { ...fields, name: fields.name.trim(), ...(address && { ipAddress: address }) };
}
