/*
 * Lays its children out in a line pinned across the full width of the parent.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** The header's line of buttons, `top` below the upper edge. */
export const HeaderRow = ({ top, children }: { top: number; children: ReactNode }) => (
  <View style={[styles.row, { top }]}>{children}</View>
);

/**
 * Absolute, so it takes no room in its parent; with `box-none`, touches between the buttons fall
 * through to what lies beneath.
 */
const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    pointerEvents: 'box-none',
  },
});
