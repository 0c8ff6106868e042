import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/tokens';

/** Stands where the mark of a choice will be. */
export const Ring = ({ color = colors.textFaint }: { color?: string }) => (
  <View aria-hidden style={[styles.ring, { borderColor: color }]} />
);

const styles = StyleSheet.create({
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 1.5 },
});
