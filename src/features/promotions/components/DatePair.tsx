import { StyleSheet, View } from 'react-native';
import { TextField } from '@/ui';
import { space } from '@/ui/tokens';

type DatePairProps = {
  from: string;
  to: string;
  onChangeFrom: (date: string) => void;
  onChangeTo: (date: string) => void;
};

export const DatePair = ({ from, to, onChangeFrom, onChangeTo }: DatePairProps) => (
  <View style={styles.pair}>
    <DateField label="Desde (AAAA-MM-DD)" value={from} onChangeText={onChangeFrom} />
    <DateField label="Hasta (AAAA-MM-DD)" value={to} onChangeText={onChangeTo} />
  </View>
);

type DateFieldProps = { label: string; value: string; onChangeText: (date: string) => void };

const DateField = ({ onChangeText, ...field }: DateFieldProps) => (
  <View style={styles.date}>
    <TextField
      {...field}
      placeholder="Opcional"
      autoCapitalize="none"
      keyboardType="numbers-and-punctuation"
      maxLength={10}
      onChangeText={(text) => onChangeText(text.trim())}
    />
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  date: { flex: 1, minWidth: 0 },
});
