import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '../tokens';

/** Fields side by side, each as wide as the other, where there is room for them. */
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
  pair: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: space.md },
  half: { flexGrow: 1, flexBasis: 130, minWidth: 0 },
});
