import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';

type SettlingRowsProps = {
  /** Another one whenever rows may have moved. */
  order: unknown;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Rows that close up when one leaves, or a part of one: the second of two quick taps isn't for the next. */
export function SettlingRows({ order, style, children }: SettlingRowsProps) {
  const haveMoved = useChangedJustNow(order);
  return <View style={[style, haveMoved && styles.untouchable]}>{children}</View>;
}

const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
