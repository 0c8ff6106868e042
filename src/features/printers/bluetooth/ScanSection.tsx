/*
 * Offers the search for printers and lists those that can be paired, all from props: the parent
 * runs the scan and does the pairing. With no new printer to list, a line of text tells how the
 * search stands or ended. Before the first pairing the section also invites people to look and
 * gives its button the primary look.
 */
import BluetoothSearching from 'lucide-react-native/icons/bluetooth-searching';
import { StyleSheet, View } from 'react-native';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { Button, Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { FoundPrinterRow } from './FoundPrinterRow';

type ScanSectionProps = {
  hasPaired: boolean;
  scanning: boolean;
  /** Found and not yet paired. */
  foundNew: readonly FoundPrinter[];
  hasAnyFound: boolean;
  /** The last scan ended without hearing of any device. */
  foundNothing?: boolean;
  onScan: () => void;
  onPair: (printer: FoundPrinter) => void;
};

export function ScanSection({
  hasPaired,
  scanning,
  foundNew,
  hasAnyFound,
  foundNothing = false,
  onScan,
  onPair,
}: ScanSectionProps) {
  // Looks at new printers alone, so the invitation can come back after a scan that heard nothing.
  const isIdle = !scanning && foundNew.length === 0;
  // New rows speak for themselves, so the text is left out as soon as there is one. If two
  // printers were found and both are paired, foundNew is empty while hasAnyFound is true, and the
  // text says that everything found is already paired.
  const outcome = foundNew.length === 0 && outcomeText({ scanning, hasAnyFound, foundNothing });
  return (
    <View style={styles.section}>
      <Text variant="label" tone="muted" role="heading">
        {hasPaired ? 'Agregar otra' : 'Conectar una impresora'}
      </Text>
      {isIdle && !hasPaired && <Invitation />}
      <Button
        title={scanning ? 'Buscando…' : 'Buscar por Bluetooth'}
        variant={hasPaired ? 'secondary' : 'primary'}
        loading={scanning}
        onPress={onScan}
      />
      {foundNew.map((printer) => (
        <FoundPrinterRow key={printer.deviceId} printer={printer} onPair={() => onPair(printer)} />
      ))}
      {outcome && (
        <Text variant="caption" tone="muted" aria-live="polite" style={styles.centered}>
          {outcome}
        </Text>
      )}
    </View>
  );
}

function outcomeText(
  scan: Required<Pick<ScanSectionProps, 'scanning' | 'hasAnyFound' | 'foundNothing'>>,
) {
  // Comes first because paired printers may be heard while the scan still runs, and it is too
  // early then to sum up.
  if (scan.scanning) return 'Buscando dispositivos cercanos…';
  if (scan.hasAnyFound) return 'Todo lo encontrado ya está emparejado.';
  // Null covers the time before a first scan and one that ended early, where there is no result to
  // tell.
  return scan.foundNothing ? NOTHING_FOUND : null;
}

const NOTHING_FOUND =
  'No apareció ninguna impresora. Revisá que esté encendida, cerca y que no la esté usando otro equipo, y buscá de nuevo.';

const Invitation = () => (
  <View style={styles.invitation}>
    <View aria-hidden style={styles.disc}>
      <BluetoothSearching size={28} color={colors.accent} />
    </View>
    <Text style={styles.title}>Buscá tu impresora</Text>
    <Text variant="caption" tone="muted" style={styles.centered}>
      Encendela y ponela en modo emparejamiento, después tocá buscar.
    </Text>
  </View>
);

const styles = StyleSheet.create({
  section: { gap: space.md },
  invitation: { alignItems: 'center', gap: space.sm, paddingVertical: space.lg },
  disc: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: withAlpha(colors.accent, 0.12),
  },
  title: { fontWeight: font.weight.bold, textAlign: 'center' },
  centered: { textAlign: 'center' },
});
