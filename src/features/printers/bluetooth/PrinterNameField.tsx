/*
 * Edits a printer's name in a local draft and hands it to onSave, from the keyboard's done key or
 * the check button. Nothing is saved while typing or when the field goes away.
 */
import Check from 'lucide-react-native/icons/check';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextField } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space, withAlpha } from '@/ui/tokens';

type PrinterNameFieldProps = { name: string; onSave: (name: string) => void };

export function PrinterNameField({ name, onSave }: PrinterNameFieldProps) {
  // The name prop is just the starting value: a later change to it doesn't replace the draft while
  // the field stays mounted.
  const [typed, setTyped] = useState(name);
  // Passes the draft as typed, so an empty name or one with outer spaces reaches onSave too.
  const save = () => onSave(typed);
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextField
          accessibilityLabel="Nombre de la impresora"
          autoFocus
          maxLength={40}
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={save}
          returnKeyType="done"
        />
      </View>
      <Pressable
        role="button"
        aria-label="Guardar nombre"
        onPress={save}
        style={({ pressed }) => [styles.save, pressed && styles.pressed]}
      >
        <Check size={20} color={colors.accent} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  field: { flex: 1 },
  save: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: withAlpha(colors.accent, 0.12),
  },
  pressed: { opacity: 0.7 },
});
