/*
 * Lays out form fields in a row that wraps.
 */
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Fields side by side where there is room for them. */
export const FieldPair = ({ children }: { children: ReactNode }) => (
  <View style={styles.pair}>
    {Children.map(children, (field) => (
      <View style={styles.field}>{field}</View>
    ))}
  </View>
);

/**
 * Each field starts at 140 and grows, so two need 280 and the gap to share a row.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: space.md },
  field: { flexGrow: 1, flexBasis: 140 },
});
