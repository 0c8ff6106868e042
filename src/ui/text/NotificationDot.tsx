import { StyleSheet, View } from 'react-native';
import { colors } from '../tokens';

/** Marks its parent as having something new; the parent decides when. */
export function NotificationDot({ size = 10 }: { size?: number }) {
  return (
    <View aria-hidden style={[styles.dot, { width: size, height: size, borderRadius: size / 2 }]} />
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    pointerEvents: 'none',
    top: -3,
    right: -3,
    borderWidth: 2,
    borderColor: colors.bg,
    backgroundColor: colors.danger,
  },
});
