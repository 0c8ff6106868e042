import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { colors } from '../tokens';

type GlassProps = {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Says that the surface can be pressed; it looks the same either way. */
  interactive?: boolean;
};

export function Glass({ children, style }: GlassProps) {
  return <View style={[styles.glass, style]}>{children}</View>;
}

const styles = StyleSheet.create({
  glass: {
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.controlBorder,
    backgroundColor: colors.controlSurface,
    overflow: 'hidden',
  },
});
