/*
 * Shows a line on what the scanner is doing, and a button that switches to typing. The line needs
 * the camera's picture; the button does not, so a code can be typed while access is still being
 * checked or was refused. Both work on the scanner object that is passed in, and nothing is kept
 * here.
 */
import Keyboard from 'lucide-react-native/icons/keyboard';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { font, radius, space } from '../tokens';
import type { Scanner } from './useScanner';

type ScanStatusProps = {
  scanner: Scanner;
  /** The camera's picture is up. */
  isReading: boolean;
};

export function ScanStatus({ scanner, isReading }: ScanStatusProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  return (
    <View style={[styles.column, { bottom: bottomInset + space.xl }]}>
      {isReading ? (
        <View style={styles.status}>
          <Text variant="caption" aria-live="polite" style={styles.text}>
            {statusText(scanner)}
          </Text>
        </View>
      ) : null}
      <Pressable
        role="button"
        aria-label="Escribir código"
        onPress={() => scanner.setTyping(true)}
        style={({ pressed }) => [styles.manual, pressed && styles.pressed]}
      >
        <Keyboard size={18} color="#FFFFFF" />
        <Text variant="caption" style={[styles.text, styles.strong]}>
          Escribir código
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * Being busy wins over the torch: with both true, the line reads "Procesando…". It stands in a
 * polite live region, so a screen reader tells of a change without breaking off what it is saying.
 */
function statusText({ isBusy, isTorchOn }: Scanner) {
  if (isBusy) return 'Procesando…';
  return isTorchOn ? 'Linterna encendida · apuntá al código' : 'Apuntá al código de barras';
}

/**
 * The column spans the width between its margins; `box-none` lets touches beside the button
 * through to what lies below.
 */
const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    left: space.lg,
    right: space.lg,
    alignItems: 'center',
    gap: space.md,
    pointerEvents: 'box-none',
  },
  status: {
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  manual: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.24)',
    backgroundColor: 'rgba(28,28,30,0.82)',
  },
  text: { color: '#FFFFFF' },
  strong: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
});
