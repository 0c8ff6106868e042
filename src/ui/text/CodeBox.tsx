import { StyleSheet, View } from 'react-native';
import { colors, radius, space } from '../tokens';
import { Text } from './Text';

/** A text of machines, to be read letter by letter or copied. */
export const CodeBox = ({ text }: { text: string }) => (
  <View style={styles.box}>
    <Text selectable variant="caption" style={styles.code}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  box: {
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.field,
  },
  code: { fontFamily: 'monospace' },
});
