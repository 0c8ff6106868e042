import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { StyleSheet, View } from 'react-native';
import { TextField } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';

type ScanFieldProps = {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  onScanPress: () => void;
};

/** A code that is typed, or read by the camera. */
export const ScanField = ({ label, value, onChangeText, onScanPress }: ScanFieldProps) => (
  <View style={styles.row}>
    <View style={styles.field}>
      <TextField
        label={label}
        placeholder="Opcional"
        autoCapitalize="characters"
        autoCorrect={false}
        value={value}
        onChangeText={onChangeText}
      />
    </View>
    <Pressable
      role="button"
      aria-label={`Escanear ${label}`}
      onPress={onScanPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <ScanBarcode size={22} color={colors.text} />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  field: { flex: 1 },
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
