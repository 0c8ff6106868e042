/*
 * Guides the user to connect a Bluetooth printer and shows which ones are known. Two sources stay
 * apart: the printers paired with this device decide the drawing, the texts and the button, while
 * those registered on the server are merely listed. The connection itself isn't made here; the
 * button hands over to the caller through onOpenPrinters.
 */
import Check from 'lucide-react-native/icons/check';
import Printer from 'lucide-react-native/icons/printer';
import Smartphone from 'lucide-react-native/icons/smartphone';
import { StyleSheet, View } from 'react-native';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { usePrinterConnection } from '@/printing/paired-printers/usePrinterConnection';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { Button, Callout, FormSkeleton, ListRow, Text, useAppColor } from '@/ui';
import { RowIcon } from '@/ui/card/RowIcon';
import { space, withAlpha } from '@/ui/tokens';
import { Drawing, PreviewTile } from '../previews/PreviewCard';

type PrinterStepProps = {
  /** Those that the branch has on the server. */
  branchPrinters: readonly BackendPrinter[];
  /**
   * While true, a two-row skeleton replaces the entire step, including the Bluetooth status, which
   * doesn't depend on the server list.
   */
  isLoading: boolean;
  onOpenPrinters: () => void;
};

/**
 * Three situations follow from the paired printers: one is connected, some are saved but none is
 * connected, or there are none. The two callouts exclude each other, and with no paired printers
 * neither appears.
 */
export function PrinterStep({ branchPrinters, isLoading, onOpenPrinters }: PrinterStepProps) {
  const { printers } = useThermalPrinters();
  // Both hooks run before the loading return, as hooks must be called in the same order on every
  // render.
  const { statusOf } = usePrinterConnection(printers);
  if (isLoading) return <FormSkeleton rows={2} />;
  // Takes the first connected printer in list order. With two saved and only the second connected,
  // the texts name the second and the "saved" callout stays away; if both are connected, only the
  // first is named.
  const connected = printers.find(({ deviceId }) => statusOf(deviceId) === 'connected');
  return (
    <>
      <PhoneAndPrinter isConnected={connected !== undefined} />
      <View style={styles.texts}>
        <Text variant="subtitle" style={styles.centred}>
          {connected
            ? `¡Bienvenida al equipo, ${connected.name}!`
            : 'Tu próxima compañera de trabajo'}
        </Text>
        <Text variant="caption" tone="muted" style={styles.centred}>
          {connected
            ? 'La conexión Bluetooth está activa. Desde el panel podés imprimir un ticket de prueba.'
            : 'Encendela, acercala al teléfono y conectala. Los pedidos pronto van a tener su papel.'}
        </Text>
      </View>
      {connected ? (
        <Callout
          variant="success"
          title="Bluetooth conectado"
          description={`${connected.name} está conectada a este dispositivo.`}
        />
      ) : null}
      {!connected && printers.length > 0 ? (
        <Callout
          title="Tu impresora está guardada"
          description="Todavía no hay una conexión Bluetooth activa. Abrí el panel para conectarla."
        />
      ) : null}
      {branchPrinters.length > 0 ? (
        <View>
          <Text variant="label" tone="muted">
            Registradas en la sucursal
          </Text>
          {branchPrinters.map(({ id, name }) => (
            <ListRow key={id} leading={<RowIcon icon={Printer} />} title={name} />
          ))}
        </View>
      ) : null}
      <Button
        variant="secondary"
        title={connected ? 'Ver impresoras y probar' : 'Conectar impresora Bluetooth'}
        onPress={onOpenPrinters}
      />
    </>
  );
}

/**
 * The tick beside the printer is hidden from screen readers along with the rest of the drawing, so
 * the success callout is what states the connection in words.
 */
function PhoneAndPrinter({ isConnected }: { isConnected: boolean }) {
  const appColor = useAppColor();
  return (
    <View style={styles.drawing}>
      <Drawing>
        <PreviewTile icon={Smartphone} />
        <View style={[styles.line, { backgroundColor: withAlpha(appColor, 0.4) }]} />
        <PreviewTile icon={Printer} />
        {isConnected ? <Check size={22} color={appColor} /> : null}
      </Drawing>
    </View>
  );
}

const styles = StyleSheet.create({
  drawing: { alignItems: 'center', paddingVertical: space.lg },
  line: { width: 36, height: 2 },
  texts: { gap: space.sm },
  centred: { textAlign: 'center' },
});
