import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font } from '@/ui/tokens';

type OpenCountProps = {
  count: number;
  color: string;
  /** How far it stands out over the table's corner. */
  overhang: number;
};

/** How many orders are open at a table. */
export const OpenCount = ({ count, color, overhang }: OpenCountProps) => (
  <View style={[styles.count, { backgroundColor: color, top: -overhang, right: -overhang }]}>
    <Text style={styles.number}>{count}</Text>
  </View>
);

const styles = StyleSheet.create({
  // Filled, as a tint of the same colour would sink into the table.
  count: {
    position: 'absolute',
    minWidth: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: 11,
  },
  number: { fontSize: 13, lineHeight: 16, fontWeight: font.weight.black, color: colors.bg },
});
