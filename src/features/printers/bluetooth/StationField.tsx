import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';

type StationFieldProps = {
  station?: string;
  isDuplicated: boolean;
  /** The printer that gets its dishes instead: the link counts for more. */
  goesTo?: string;
  onSave: (station: string) => void;
};

export function StationField({ station = '', isDuplicated, goesTo, onSave }: StationFieldProps) {
  const [typed, setTyped] = useState(station);
  const [known, setKnown] = useState(station);
  // Another printer may have taken it over, and what was here before must not be saved again.
  if (station !== known) {
    setKnown(station);
    setTyped(station);
  }
  const save = () => onSave(typed);
  // Closing the sheet takes the field away without taking its focus first.
  const saveOnLeaving = useEffectEvent(() => {
    if (typed.trim() !== station) save();
  });
  useEffect(() => () => saveOnLeaving(), []);
  return (
    <View style={styles.group}>
      <TextField
        label="Estación (opcional)"
        placeholder="Ej. barra, parrilla…"
        autoCapitalize="none"
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
        onBlur={save}
      />
      {isDuplicated && (
        <Text variant="caption" aria-live="polite" style={styles.warning}>
          Otra impresora ya usa esta estación: la comanda saldría por una sola.
        </Text>
      )}
      {goesTo && (
        <Text variant="caption" aria-live="polite" style={styles.warning}>
          Los platos de esta estación salen en «{goesTo}»: esta impresora está vinculada a otra.
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  warning: { color: colors.warning },
});
