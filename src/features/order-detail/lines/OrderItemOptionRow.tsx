/*
 * Draws one option of an order line as a muted row, with its text on the left taking the free
 * width and its amount on the right in tabular figures. Both come from optionTexts; a free option
 * leaves the right side empty.
 */
import { StyleSheet, View } from 'react-native';
import type { PosOrderItemOption } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { space } from '@/ui/tokens';
import { optionAmount, optionText } from './optionTexts';

export const OrderItemOptionRow = ({ option }: { option: PosOrderItemOption }) => (
  <View style={styles.row}>
    <Text variant="caption" tone="muted" style={styles.name}>
      {optionText(option)}
    </Text>
    <Text variant="caption" tone="muted" style={tabularNums}>
      {optionAmount(option)}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md, paddingLeft: space.sm },
  name: { flex: 1 },
});
