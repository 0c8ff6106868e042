/*
 * A padded, rounded surface with the shared card shadow.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { colors, space } from '../tokens';
import { cardShadow } from './cardStyles';

/**
 * `style` comes last, so a caller can change the looks: `DetailCard` cuts the vertical padding to
 * 4 this way.
 */
export function Card({ children, style }: { children?: ReactNode; style?: StyleProp<ViewStyle> }) {
  return <View style={[styles.card, cardShadow, style]}>{children}</View>;
}

const styles = StyleSheet.create({
  card: { padding: space.lg, borderRadius: 16, backgroundColor: colors.surface },
});
