/*
 * Prepares the record sheet of a printer. `fields` are the starting values, from the stored
 * printer or the defaults of a new one, and `read` turns the edited values into what is to be
 * written, or into a FieldProblem that names the field at fault. useRecordSheet takes both, with
 * the writes and the failure texts, and runs the sheet.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { printerWrites } from '@/printing/server-printers/printerQueries';

export function usePrinterForm(printer: BackendPrinter | undefined, onClose: () => void) {
  return useRecordSheet({
    record: printer,
    writes: printerWrites,
    fields: {
      name: printer?.name ?? '',
      // Whoever only renames a printer must not send it the tickets of another station.
      printStation: printer ? (normalizeStation(printer.printStation) ?? '') : 'CAJA',
      paperWidth: printer?.paperWidth ?? 'MM_80',
      connectionType: printer?.connectionType ?? 'WIFI',
      ipAddress: printer?.ipAddress ?? '',
      hasAutoCutter: printer?.hasAutoCutter ?? true,
      isDefault: printer?.isDefault ?? false,
    },
    // The address and the station are taken out because they need changes before writing; the
    // other fields pass through.
    read({ ipAddress, printStation, ...fields }) {
      const name = fields.name.trim();
      const address = ipAddress.trim();
      if (!name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      // Not a field of the form: an existing printer keeps its type and a new one is NETWORK.
      const type = printer?.type ?? 'NETWORK';
      // An empty text takes the stored address away.
      const hasAddress = address || printer?.ipAddress;
      // Spreading a falsy `hasAddress` adds no key, so a printer that never had an address is
      // written without one.
      return {
        ...fields,
        name,
        type,
        printStation: printStation || null,
        ...(hasAddress && { ipAddress: address }),
      };
    },
    onClose,
    texts: {
      notCreated: 'No se pudo crear la impresora.',
      notChanged: 'No se pudieron guardar los cambios.',
      notDeleted: 'No se pudo eliminar la impresora.',
    },
  });
}
