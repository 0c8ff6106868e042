/*
 * Lays out the advanced printer settings under a heading with a close button. Everybody gets the
 * list of registered printers; editors also get the Bluetooth connections, the station mode and
 * the button to register a printer by hand. It keeps no state: opening and closing are left to the
 * parent's callbacks.
 */
import Bluetooth from 'lucide-react-native/icons/bluetooth';
import Plus from 'lucide-react-native/icons/plus';
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { Button, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { StationModeCard } from '../station/StationModeCard';
import type { PrintersPageState } from '../usePrintersPageState';
import { RegisteredPrinters } from './RegisteredPrinters';

type AdvancedPrintingProps = {
  list: PrintersPageState;
  /**
   * Decides in three places: the tools above the list, whether the list receives onOpen, and the
   * button below it. Without it the list is passed undefined for onOpen, so nobody but an editor
   * gets from here to onOpenPrinter.
   */
  isEditor: boolean;
  onOpenBluetooth: () => void;
  /**
   * Takes a registered printer to open it, or 'new' to start one that has no record yet.
   */
  onOpenPrinter: (printer: BackendPrinter | 'new') => void;
  onClose: () => void;
};

export const AdvancedPrinting = ({
  list,
  isEditor,
  onOpenBluetooth,
  onOpenPrinter,
  onClose,
}: AdvancedPrintingProps) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <Text variant="subtitle" role="heading" style={styles.title}>
        Configuración avanzada
      </Text>
      <Pressable
        role="button"
        aria-label="Cerrar opciones avanzadas"
        onPress={onClose}
        style={({ pressed }) => [styles.close, pressed && styles.pressed]}
      >
        <X size={20} color={colors.textMuted} />
      </Pressable>
    </View>
    {isEditor && (
      <>
        <Button
          title="Conexiones Bluetooth y roles"
          variant="secondary"
          size="md"
          leading={<Bluetooth size={18} color={colors.text} />}
          onPress={onOpenBluetooth}
        />
        <StationModeCard />
      </>
    )}
    <RegisteredPrinters list={list} onOpen={isEditor ? onOpenPrinter : undefined} />
    {isEditor && (
      <Button
        title="Registrar impresora manualmente"
        variant="secondary"
        size="md"
        leading={<Plus size={18} color={colors.text} />}
        onPress={() => onOpenPrinter('new')}
      />
    )}
  </View>
);

/**
 * The title takes the free width, which keeps the close button at the end of the row; its 44 by 44
 * box gives the 20-point icon a larger area to tap.
 */
const styles = StyleSheet.create({
  section: { gap: space.xl },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1 },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.7 },
});
