/*
 * Lets a code be typed, in a panel that stays above the keyboard. The text lives in the scanner
 * object: the field writes it through `setText`, and both the keyboard's search key and the button
 * call `submitText`. With a camera the panel sits at the bottom and leads back to scanning;
 * without one it is centred and has no way back.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '../button/Button';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { Pressable } from '../motion/Pressable';
import { SHEET_EDGE } from '../sheet/sheetTokens';
import { Text } from '../text/Text';
import { TextField } from '../text/TextField';
import { font, space } from '../tokens';
import type { Scanner } from './useScanner';

type ManualEntryProps = {
  scanner: Scanner;
  label?: string;
  /** Without a camera this is all there is. */
  hasCamera: boolean;
};

/**
 * Capitals do more than look right here: on the web, ScannerKeys leaves a scanned code only in a
 * field whose autocapitalize is "characters".
 */
export function ManualEntry({
  scanner,
  label = 'Código de barras / SKU',
  hasCamera,
}: ManualEntryProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  const keyboardHeight = useKeyboardHeight();
  // The larger of the two, not their sum, or the inset would be counted on top of the keyboard. An
  // inset of 34 and a keyboard of 300 give 320; a keyboard height of 0 gives 54.
  const bottom = Math.max(bottomInset, keyboardHeight) + 20;
  return (
    <View style={[styles.window, { bottom }, !hasCamera && styles.centred]}>
      <View style={styles.panel}>
        {hasCamera ? null : (
          <Text tone="muted">
            Acá no hay una cámara disponible. Escribí el código para buscarlo.
          </Text>
        )}
        <TextField
          aria-label={label}
          placeholder={label}
          value={scanner.text}
          onChangeText={scanner.setText}
          onSubmitEditing={() => void scanner.submitText()}
          autoFocus
          editable
          autoCapitalize="characters"
          autoCorrect={false}
          returnKeyType="search"
          blurOnSubmit={false}
        />
        <Button title="Buscar" loading={scanner.isBusy} onPress={() => void scanner.submitText()} />
        {hasCamera ? (
          <Pressable
            role="button"
            aria-label="Volver a escanear"
            onPress={() => scanner.setTyping(false)}
            style={({ pressed }) => [styles.back, pressed && styles.pressed]}
          >
            <Text variant="caption" tone="muted" style={styles.backText}>
              Volver a escanear
            </Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The window reaches up to the top and is drawn after the top bar. Without `box-none` it would
 * take the touches meant for the close button.
 */
const styles = StyleSheet.create({
  window: {
    position: 'absolute',
    top: 0,
    left: space.lg,
    right: space.lg,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  centred: { justifyContent: 'center' },
  panel: {
    width: '100%',
    maxWidth: 480,
    gap: space.md,
    padding: space.lg,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: SHEET_EDGE,
    backgroundColor: 'rgba(14,14,15,0.96)',
  },
  back: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  backText: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
});
