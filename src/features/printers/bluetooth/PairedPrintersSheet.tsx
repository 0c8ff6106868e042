/*
 * Shows the sheet where Bluetooth printers are paired with this device, as one column of notices,
 * the paired list, the scan section and the manual form. The stored list from useThermalPrinters
 * drives it: its length picks the texts and sections, and its ids filter what a scan has found. A
 * found printer that gets tapped goes through pair, which ends the search, stores the printer and
 * then starts connecting. Whenever the ids change, the whole column ignores touches until the
 * guard has settled.
 */
import Info from 'lucide-react-native/icons/info';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { addThermalPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { usePrinterConnection } from '@/printing/paired-printers/usePrinterConnection';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { Callout, FormSheet, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import { ManualPrinterForm } from './ManualPrinterForm';
import { PairedPrinters } from './PairedPrinters';
import { ScanSection } from './ScanSection';
import { usePrinterSearch } from './usePrinterSearch';
import { useSecondTapGuard } from './useSecondTapGuard';

export function PairedPrintersSheet({ onClose }: { onClose: () => void }) {
  const { printers, receiptId } = useThermalPrinters();
  const connection = usePrinterConnection(printers);
  const search = usePrinterSearch();
  const pairedIds = printers.map(({ deviceId }) => deviceId);
  // Joined into one string, the ids compare by value, so a render with the same printers in the
  // same order doesn't start the wait again.
  const takesTaps = useSecondTapGuard(pairedIds.join());
  const hasPaired = printers.length > 0;

  // The search ends first, so its scan is told to stop before the connection starts. The toast
  // confirms the pairing alone: the printer stays in the list whatever becomes of the connection,
  // whose result isn't looked at here.
  function pair(printer: FoundPrinter) {
    search.finishWith(printer);
    addThermalPrinter(printer);
    addToast({ color: 'success', title: `${printer.name} emparejada` });
    void connection.connect(printer);
  }

  return (
    <FormSheet
      title="Impresoras térmicas"
      description={summary(printers.length)}
      fullScreen
      // The first printer takes the place of the invitation to look for one.
      scrollResetKey={String(hasPaired)}
      onClose={onClose}
    >
      <View style={[styles.content, !takesTaps && styles.still]}>
        {!connection.available && <NoBluetoothNote />}
        {hasPaired && !receiptId && (
          <Callout
            variant="warning"
            title="Sin impresora de recibo"
            description="Ninguna impresora tiene el rol Recibo, así que el comprobante no se imprime. Asignale el rol Recibo a una."
          />
        )}
        {hasPaired && <PairedPrinters connection={connection} />}
        <ScanSection
          hasPaired={hasPaired}
          scanning={search.isScanning}
          foundNew={search.found.filter(({ deviceId }) => !pairedIds.includes(deviceId))}
          hasAnyFound={search.found.length > 0}
          foundNothing={search.foundNothing}
          onScan={() => void search.scan()}
          onPair={pair}
        />
        <ManualPrinterForm />
      </View>
    </FormSheet>
  );
}

/**
 * With 0 it invites, 1 gives "1 emparejada · Bluetooth" and 2 gives "2 emparejadas · Bluetooth".
 */
function summary(count: number) {
  if (count === 0) return 'Conectá una impresora por Bluetooth';
  return `${count} emparejada${count === 1 ? '' : 's'} · Bluetooth`;
}

/**
 * Informs without blocking: the scan section and the manual form stay on the sheet below it.
 */
const NoBluetoothNote = () => (
  <View style={styles.note}>
    <Info size={18} color={colors.textMuted} />
    <Text variant="caption" tone="muted" style={styles.noteText}>
      Para imprimir por Bluetooth se necesita la app instalada en el equipo. Hasta entonces el
      recibo sale en PDF. Igual podés emparejar tus impresoras ahora: se usan apenas la instales.
    </Text>
  </View>
);

const styles = StyleSheet.create({
  content: { gap: space.xl },
  still: { pointerEvents: 'none' },
  note: {
    flexDirection: 'row',
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  noteText: { flex: 1 },
});
