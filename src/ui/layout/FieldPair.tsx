import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '../tokens';

/** Fields side by side, each as wide as the other. */
export const FieldPair = ({ children }: { children: ReactNode }) => (
  <View style={styles.pair}>
    {Children.toArray(children)
      .filter(isValidElement)
      .map((field) => (
        <View key={field.key} style={styles.half}>
          {field}
        </View>
      ))}
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  half: { flex: 1, minWidth: 0 },
});
