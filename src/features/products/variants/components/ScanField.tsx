/*
 * Pairs a text field with a button that asks for a scan. It opens no camera and keeps no text: the
 * caller holds the value, reacts to the press and feeds the scanned code back as the new value.
 * The label also names the button, so two such fields on one form can be told apart by a screen
 * reader.
 */
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { StyleSheet } from 'react-native';
import { FieldWithButton, TextField } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius } from '@/ui/tokens';

type ScanFieldProps = {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Reports the press alone; no code comes with it.
   */
  onScanPress: () => void;
};

/** A code that is typed, or read by the camera. */
export const ScanField = ({ label, value, onChangeText, onScanPress }: ScanFieldProps) => (
  <FieldWithButton>
    <TextField
      label={label}
      placeholder="Opcional"
      autoCapitalize="characters"
      autoCorrect={false}
      value={value}
      onChangeText={onChangeText}
    />
    <Pressable
      role="button"
      aria-label={`Escanear ${label}`}
      onPress={onScanPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <ScanBarcode size={22} color={colors.text} />
    </Pressable>
  </FieldWithButton>
);

const styles = StyleSheet.create({
  button: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  pressed: { backgroundColor: colors.fieldFocus },
});
