import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '../tokens';

/** A field and, on its line, the button that does something with it. */
export const FieldWithButton = ({ children: [field, button] }: { children: ReactNode[] }) => (
  <View style={styles.row}>
    <View style={styles.field}>{field}</View>
    <View>{button}</View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  field: { flex: 1, minWidth: 0 },
});
