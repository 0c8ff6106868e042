/*
 * Offers search and scanning as two round icon buttons of the same size. Both only report the
 * press to the caller, which opens whatever belongs to it.
 */
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import Search from 'lucide-react-native/icons/search';
import { StyleSheet, View } from 'react-native';
import { Glass } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, space } from '@/ui/tokens';

type TerminalHeaderActionsProps = {
  onOpenSearch: () => void;
  onOpenScan: () => void;
  /**
   * Fills the scan button only. The icon on it is always nearly black, so a dark colour would make
   * it hard to see.
   */
  color: string;
};

/**
 * Shared so that both buttons feel the same under a finger. The const assertion keeps role as the
 * literal 'button'; as a plain string it would no longer fit a prop that takes a fixed set of
 * roles.
 */
const PRESS = { role: 'button', hitSlop: 8, scaleTo: 0.9, haptic: true } as const;

export function TerminalHeaderActions({
  onOpenSearch,
  onOpenScan,
  color,
}: TerminalHeaderActionsProps) {
  return (
    <View style={styles.actions}>
      <PressableScale
        {...PRESS}
        aria-label="Buscar producto"
        onPress={onOpenSearch}
        style={styles.button}
      >
        <Glass interactive style={styles.face}>
          <Search size={20} color={colors.text} />
        </Glass>
      </PressableScale>
      <PressableScale
        {...PRESS}
        aria-label="Escanear código"
        onPress={onOpenScan}
        style={styles.button}
      >
        <View style={[styles.face, { backgroundColor: color }]}>
          <ScanBarcode size={20} color="#000506" />
        </View>
      </PressableScale>
    </View>
  );
}

/**
 * A radius of 21 is half of 42, which makes the faces circles. The pressable repeats it so that
 * its own outline is round too.
 */
const styles = StyleSheet.create({
  // Wider than the touch margins of both.
  actions: { flexDirection: 'row', gap: space.lg },
  button: { borderRadius: 21 },
  face: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
  },
});
