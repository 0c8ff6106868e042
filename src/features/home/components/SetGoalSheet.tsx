/*
 * Lets people type, change or remove the day's sales goal. The text lives here until it is saved;
 * the goal itself is handed to onSave, and the sheet then asks to be closed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, FormSheet, MoneyTextField, Text } from '@/ui';
import { space } from '@/ui/tokens';

type SetGoalSheetProps = {
  /** In whole pesos. */
  current: number | null;
  onSave: (goal: number | null) => void;
  onClose: () => void;
};

export function SetGoalSheet({ current, onSave, onClose }: SetGoalSheetProps) {
  // Reads the current goal on the first render alone; a later change of it doesn't overwrite what
  // is being typed.
  const [text, setText] = useState(current ? String(current) : '');
  // The one way out for typed and removed goals alike: the value is handed over before the sheet
  // closes.
  const save = (goal: number | null) => {
    onSave(goal);
    onClose();
  };
  // '500000' saves 500000. An empty field or '0' gives 0, and that is saved as null, which means
  // no goal.
  const saveTyped = () => save(Number(text) || null);
  return (
    <FormSheet title="Meta de ventas del día" onClose={onClose}>
      <Text variant="caption" tone="muted">
        Un objetivo para hoy — el Home te muestra el avance. Se guarda en este dispositivo.
      </Text>
      <MoneyTextField
        label="Meta (CLP)"
        placeholder="Ej. 500000"
        autoFocus
        value={text}
        onChangeText={setText}
        onSubmitEditing={saveTyped}
      />
      <View style={styles.actions}>
        {current ? (
          <Button
            title="Quitar meta"
            variant="secondary"
            fullWidth={false}
            onPress={() => save(null)}
          />
        ) : null}
        <View style={styles.save}>
          <Button title="Guardar meta" onPress={saveTyped} />
        </View>
      </View>
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: space.md },
  save: { flex: 1 },
});
