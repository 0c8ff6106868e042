/*
 * Draws the top of a printer's card: an icon, the name, the connection with the roll width, and a
 * button to remove it. Whether the name is being edited is the one state held here. A press on the
 * name swaps it for a text field; saving there hands the new name to the parent and brings the
 * plain name back, which is read from the printer again.
 */
import Bluetooth from 'lucide-react-native/icons/bluetooth';
import Pencil from 'lucide-react-native/icons/pencil';
import Printer from 'lucide-react-native/icons/printer';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConnectionStatus } from '@/printing/paired-printers/createConnectionMonitor';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { IconTile, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { PrinterNameField } from './PrinterNameField';
import { rollLabel } from './rollWidths';

type PairedPrinterHeadProps = {
  printer: ThermalPrinter;
  status: ConnectionStatus;
  onRename: (name: string) => void;
  onRemove: () => void;
};

/**
 * Text and color for each connection status. A further status needs an entry here, or taking label
 * and color from it fails while rendering.
 */
const STATUS = {
  connected: { label: 'Conectada', color: colors.success },
  connecting: { label: 'Conectando…', color: colors.warning },
  disconnected: { label: 'Desconectada', color: colors.textFaint },
};

export function PairedPrinterHead({ printer, status, onRename, onRemove }: PairedPrinterHeadProps) {
  const [isRenaming, setRenaming] = useState(false);
  const { label, color } = STATUS[status];
  const isConnected = status === 'connected';
  // The tile knows two looks. While connecting it looks as it does when disconnected, and the dot
  // and the text below tell the difference.
  const tone = isConnected ? colors.success : colors.textMuted;
  const Glyph = isConnected ? Bluetooth : Printer;
  // Blanks are cut off, and a name of nothing but blanks is dropped: "  " typed over "Cocina"
  // leaves "Cocina". Editing ends either way, so an empty field never traps people in it.
  const rename = (typed: string) => {
    const name = typed.trim();
    if (name) onRename(name);
    setRenaming(false);
  };
  // The status text is a polite live region: a screen reader announces "Conectada" when it comes,
  // without breaking into what it is saying.
  return (
    <View style={styles.head}>
      <IconTile icon={Glyph} tint={tone} />
      <View style={styles.texts}>
        {isRenaming ? (
          <PrinterNameField name={printer.name} onSave={rename} />
        ) : (
          <Pressable
            role="button"
            aria-label={`Renombrar ${printer.name}`}
            hitSlop={8}
            onPress={() => setRenaming(true)}
            style={({ pressed }) => [styles.name, pressed && styles.pressed]}
          >
            <Text numberOfLines={2} style={styles.strong}>
              {printer.name}
            </Text>
            <Pencil size={14} color={colors.textFaint} />
          </Pressable>
        )}
        <View style={styles.status}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text variant="caption" aria-live="polite" style={{ color }}>
            {label}
          </Text>
          <Text variant="caption" tone="faint">
            · {rollLabel(printer.cols)}
          </Text>
        </View>
      </View>
      <Pressable
        role="button"
        aria-label={`Quitar ${printer.name}`}
        onPress={onRemove}
        style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
      >
        <Trash2 size={18} color={colors.danger} />
      </Pressable>
    </View>
  );
}

/**
 * The name shrinks before the pencil does, so a long name wraps and the sign that it can be edited
 * stays visible. The bin's target is 44 by 44 around an icon of 18.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, gap: space.xs },
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    maxWidth: '100%',
  },
  strong: { flexShrink: 1, fontWeight: font.weight.bold },
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  remove: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.7 },
});
