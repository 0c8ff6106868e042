import { StyleSheet, View } from 'react-native';
import { TextField } from '@/ui';
import { space } from '@/ui/tokens';

type TimePairProps = {
  /** "HH:MM", as `end`. */
  start: string;
  end: string;
  /** An example of both. */
  placeholders: readonly [string, string];
  onChangeStart: (time: string) => void;
  onChangeEnd: (time: string) => void;
};

export const TimePair = ({
  start,
  end,
  placeholders,
  onChangeStart,
  onChangeEnd,
}: TimePairProps) => (
  <View style={styles.pair}>
    <TimeField
      label="Inicio"
      placeholder={placeholders[0]}
      value={start}
      onChangeText={onChangeStart}
    />
    <TimeField label="Fin" placeholder={placeholders[1]} value={end} onChangeText={onChangeEnd} />
  </View>
);

type TimeFieldProps = {
  label: string;
  placeholder: string;
  value: string;
  onChangeText: (time: string) => void;
};

const TimeField = (field: TimeFieldProps) => (
  <View style={styles.time}>
    <TextField {...field} keyboardType="numbers-and-punctuation" />
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  time: { flex: 1, minWidth: 0 },
});
