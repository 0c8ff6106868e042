/*
 * Wraps its children in a card with an even gap between them and, on request, a stripe in the
 * app's colour.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card, useAppColor } from '@/ui';
import { space } from '@/ui/tokens';

type ProductDetailSurfaceProps = {
  children: ReactNode;
  /** Draws a stripe down the left edge. */
  accent?: boolean;
};

export function ProductDetailSurface({ children, accent = false }: ProductDetailSurfaceProps) {
  const appColor = useAppColor();
  return (
    <Card style={styles.surface}>
      {accent ? <View style={[styles.stripe, { backgroundColor: appColor }]} /> : null}
      {children}
    </Card>
  );
}

/**
 * The stripe is positioned absolutely, so it takes no room from the children; the hidden overflow
 * cuts it off at the card's edge.
 */
const styles = StyleSheet.create({
  surface: { gap: space.md, overflow: 'hidden' },
  stripe: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 3 },
});
