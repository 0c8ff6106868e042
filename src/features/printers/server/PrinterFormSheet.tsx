/*
 * Shows the sheet that registers a printer or edits one. usePrinterForm owns the values: each
 * input hands `change` just its own field, and the rest of what the hook returns goes to
 * RecordActions for saving and deleting. Deletion and the test print need a stored printer, so a
 * new one gets neither.
 */
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { useTestPrinter } from '@/printing/server-printers/printerQueries';
import { Button, ChipGroup, FormSheet, RecordActions, SwitchRow, TextField } from '@/ui';
import { connLabel, widthLabel } from './printerLabels';
import { StationChoice } from './StationChoice';
import { usePrinterForm } from './usePrinterForm';

type PrinterFormSheetProps = {
  /** Missing for a new one. */
  printer?: BackendPrinter;
  /**
   * Given both to the form hook and to the sheet itself, so finishing the work and dismissing the
   * sheet end in the same call.
   */
  onClose: () => void;
};

/**
 * `as const` keeps the two values as literals, so what a chip hands to `change` still fits the
 * type of `paperWidth`.
 */
const WIDTHS = (['MM_80', 'MM_58'] as const).map((value) => ({ value, label: widthLabel(value) }));

/** What it has can be chosen again, and Bluetooth where it was registered as such. */
function connectionsOf(printer: BackendPrinter | undefined) {
  // Read from the stored printer, not from the edited field, so the connection it came with stays
  // on offer after another one is tapped.
  const own = printer ? [printer.connectionType] : [];
  if (printer?.type === 'BLUETOOTH') own.push('BLUETOOTH');
  // The set drops repeats and keeps the order of first entry. A printer of type BLUETOOTH now on
  // WIFI gets WiFi, Ethernet, Nube and Bluetooth; one on BLUETOOTH adds it twice and still shows
  // it once.
  const offered = new Set<BackendPrinter['connectionType']>(['WIFI', 'ETHERNET', 'CLOUD', ...own]);
  return [...offered].map((value) => ({ value, label: connLabel(value) }));
}

export function PrinterFormSheet({ printer, onClose }: PrinterFormSheetProps) {
  // `form` is what remains of the hook's result: submit, isChanged and whatever RecordActions
  // reads.
  const { fields, change, ...form } = usePrinterForm(printer, onClose);
  return (
    <FormSheet
      title={printer ? 'Editar impresora' : 'Nueva impresora'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Nombre*"
        placeholder="Ej. Cocina 1"
        autoFocus
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <StationChoice
        station={fields.printStation}
        onChange={(printStation) => change({ printStation })}
      />
      <ChipGroup
        label="Ancho de papel"
        value={fields.paperWidth}
        options={WIDTHS}
        onChange={(paperWidth) => change({ paperWidth })}
      />
      <ChipGroup
        label="Conexión"
        layout="horizontal"
        value={fields.connectionType}
        options={connectionsOf(printer)}
        onChange={(connectionType) => change({ connectionType })}
      />
      <TextField
        label="Dirección IP"
        placeholder="Ej. 192.168.1.50"
        keyboardType="numbers-and-punctuation"
        autoCapitalize="none"
        value={fields.ipAddress}
        onChangeText={(ipAddress) => change({ ipAddress })}
        onSubmitEditing={form.submit}
      />
      <SwitchRow
        label="Cortador automático"
        hint="Corta el papel entre tickets (guillotina)"
        value={fields.hasAutoCutter}
        onValueChange={(hasAutoCutter) => change({ hasAutoCutter })}
      />
      <SwitchRow
        label="Preferida"
        hint="Si otro equipo delega una impresión y hay varias candidatas, se usa esta"
        value={fields.isDefault}
        onValueChange={(isDefault) => change({ isDefault })}
      />
      <RecordActions
        submitLabel={printer ? 'Guardar cambios' : 'Crear impresora'}
        form={form}
        deletion={printer && DELETION}
      >
        {printer && <TestPrintButton printerId={printer.id} />}
      </RecordActions>
    </FormSheet>
  );
}

/**
 * Sends only the id, so the test runs with the printer as stored; edits not yet saved in the sheet
 * play no part.
 */
function TestPrintButton({ printerId }: { printerId: string }) {
  const { mutateAsync } = useTestPrinter();
  const { run, isRunning } = useOneAtATime();
  // Both outcomes are turned into a toast inside `then`, so a failed test does not reject and
  // `onPress` can drop the promise. `isRunning` keeps the button in its loading state meanwhile.
  const test = () =>
    run(() =>
      mutateAsync(printerId).then(
        () => addToast({ title: 'Impresión de prueba enviada', color: 'success' }),
        () => addToast({ title: 'No se pudo enviar la prueba', color: 'danger' }),
      ),
    );
  return (
    <Button
      title="Probar impresión"
      variant="secondary"
      loading={isRunning}
      onPress={() => void test()}
    />
  );
}

/**
 * Declared below its use, which works because the component reads it at render, after the module
 * has loaded.
 */
const DELETION = {
  title: 'Eliminar impresora',
  message:
    'Lo que salía por acá deja de imprimirse: si alguna categoría la tenía asignada, sus comandas se quedan sin destino hasta que elijas otra.',
};
