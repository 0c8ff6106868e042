/*
 * Shows a label with an optional icon on the left and its value on the right, grouped so that a
 * screen reader takes the row as one element.
 */
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Text } from '../text/Text';
import { space } from '../tokens';
import { RowIcon } from './RowIcon';

export function DetailRow({ label, value, icon }: { label: string; value: string; icon?: Icon }) {
  return (
    <View accessible style={styles.row}>
      <View style={styles.label}>
        {icon && <RowIcon icon={icon} />}
        <Text tone="muted" style={styles.name}>
          {label}
        </Text>
      </View>
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

/**
 * The label side may take 60% at most, 180 of a row 300 wide, and the value fills the rest, so a
 * long label wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md, paddingVertical: 12 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 10, maxWidth: '60%' },
  name: { flexShrink: 1 },
  value: { flex: 1, textAlign: 'right' },
});
