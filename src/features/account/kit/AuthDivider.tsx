/*
 * Draws a thin line on both sides of a short label, to part two ways of signing in.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { authColors, space } from '@/ui/tokens';

export function AuthDivider({ label = 'o' }: { label?: string }) {
  return (
    <View style={styles.divider}>
      <View style={styles.line} />
      <Text variant="label" style={{ color: authColors.textFaint }}>
        {label}
      </Text>
      <View style={styles.line} />
    </View>
  );
}

/**
 * Both lines flex equally, which keeps the label in the middle whatever its length.
 */
const styles = StyleSheet.create({
  divider: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  line: { flex: 1, height: 1, backgroundColor: authColors.divider },
});
