/*
 * Draws one printer that a scan has found, as a single large button that pairs it. The row keeps
 * no state: a press goes straight to onPair, and whoever lists the rows decides what pairing
 * means.
 */
import Link from 'lucide-react-native/icons/link';
import Printer from 'lucide-react-native/icons/printer';
import { StyleSheet, View } from 'react-native';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type FoundPrinterRowProps = { printer: FoundPrinter; onPair: () => void };

/**
 * The pill on the right looks like a button but is a plain view; the press belongs to the whole
 * row. The spoken label carries the name, as in "Emparejar MTP-II", since "Emparejar" alone would
 * sound the same on neighbouring rows.
 */
export const FoundPrinterRow = ({ printer, onPair }: FoundPrinterRowProps) => (
  <Pressable
    role="button"
    aria-label={`Emparejar ${printer.name}`}
    onPress={onPair}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <View style={styles.tile}>
      <Printer size={18} color={colors.textMuted} />
    </View>
    <Text numberOfLines={2} style={styles.name}>
      {printer.name}
    </Text>
    <View style={styles.pill}>
      <Link size={14} color={colors.accent} />
      <Text variant="caption" tone="accent" style={styles.strong}>
        Emparejar
      </Text>
    </View>
  </Pressable>
);

/**
 * The row has a minimum height, not a fixed one, so a name that wraps to its second line can make
 * it taller.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  tile: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: colors.surfaceAlt,
  },
  name: { flex: 1, fontWeight: font.weight.medium },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: withAlpha(colors.accent, 0.12),
  },
  strong: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.8 },
});
