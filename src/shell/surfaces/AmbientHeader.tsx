/*
 * Wraps its children in a container with rounded top corners and paints the band glow of
 * AmbientBackground behind them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmbientBackground } from './AmbientBackground';

type AmbientHeaderProps = { color: string; quiet?: boolean; children?: ReactNode };

/** The top of a panel, in the glow of its app. */
export function AmbientHeader({ color, quiet = false, children }: AmbientHeaderProps) {
  return (
    <View style={styles.header}>
      <AmbientBackground color={color} header quiet={quiet} />
      {children}
    </View>
  );
}

/**
 * Clipping keeps the glow, which fills a plain rectangle, inside the rounded corners.
 */
const styles = StyleSheet.create({
  header: { borderTopLeftRadius: 28, borderTopRightRadius: 28, overflow: 'hidden' },
});
