import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type AmountRowProps = { label: string; amount: string; tone?: keyof typeof colors };

export function AmountRow({ label, amount, tone }: AmountRowProps) {
  const color = tone && { color: colors[tone] };
  return (
    <View style={styles.row}>
      <Text style={[styles.label, color]}>{label}</Text>
      <Text style={[styles.amount, tabularNums, color]}>{amount}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  label: { flex: 1 },
  amount: { fontWeight: font.weight.medium },
});
