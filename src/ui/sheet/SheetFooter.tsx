/*
 * Draws a panel with round upper corners, a shadow above it and a thin line along its top, and
 * puts the actions below one another in it. The padding at its end depends on the bottom inset and
 * on whether the keyboard is open.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { colors, space } from '../tokens';
import { SHEET_EDGE } from './sheetTokens';

/**
 * The line along the top starts and ends this far in, so it covers just the straight part between
 * the round corners.
 */
const CORNER = 24;

type SheetFooterProps = { children: ReactNode; surface?: string };

/** The raised panel at the bottom of a sheet that holds its actions. */
export function SheetFooter({ children, surface = colors.surfaceAlt }: SheetFooterProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  const isTyping = useKeyboardHeight() > 0;
  // An open keyboard covers the inset at the window's bottom, so adding it then would only waste
  // height.
  const paddingBottom = isTyping ? space.lg : Math.max(bottomInset, space.lg);
  return (
    <View style={[styles.panel, { backgroundColor: surface, paddingBottom }]}>
      <View style={styles.edge} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    // Sheet bodies keep this margin at both sides.
    marginHorizontal: -space.lg,
    paddingHorizontal: space.lg,
    paddingTop: space.lg,
    gap: space.md,
    borderTopLeftRadius: CORNER,
    borderTopRightRadius: CORNER,
    boxShadow: '0px -8px 16px rgba(0,0,0,0.45)',
  },
  edge: {
    position: 'absolute',
    top: 0,
    left: CORNER,
    right: CORNER,
    height: 1,
    backgroundColor: SHEET_EDGE,
    pointerEvents: 'none',
  },
});
