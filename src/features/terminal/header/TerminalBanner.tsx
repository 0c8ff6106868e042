/*
 * Lays a bordered box with a title, a hint and its buttons over whatever lies beneath. The caller
 * gives the position, colours and buttons; the box keeps a fixed height, so the texts have to fit
 * it and can't make it grow.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { cardShadow } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space } from '@/ui/tokens';

type TerminalBannerProps = {
  /**
   * Distance from the upper edge of the parent, since the row is positioned absolutely.
   */
  top: number;
  borderColor: string;
  titleColor: string;
  title: string;
  hint: string;
  /**
   * Stands outside the aria-live region, so that a change of the texts is announced without the
   * buttons.
   */
  children: ReactNode;
};

/** Keeps within the room that the products leave it. */
export function TerminalBanner({
  top,
  borderColor,
  titleColor,
  title,
  hint,
  children,
}: TerminalBannerProps) {
  return (
    <View style={[styles.row, { top }]}>
      <View style={[styles.box, cardShadow, { borderColor }]}>
        <View aria-live="polite" style={styles.texts}>
          <FittingText style={[styles.title, { color: titleColor }]}>{title}</FittingText>
          <FittingText tone="faint" style={styles.hint}>
            {hint}
          </FittingText>
        </View>
        {children}
      </View>
    </View>
  );
}

/**
 * With box-none the row itself takes no touches, so its side padding lets them through to what is
 * below. In texts, minWidth: 0 lets long words shrink instead of pushing the buttons out.
 */
const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 1,
    paddingHorizontal: space.md,
    pointerEvents: 'box-none',
  },
  box: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.lg,
    paddingHorizontal: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    backgroundColor: colors.surface,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontSize: font.size.sm, fontWeight: font.weight.bold },
  hint: { fontSize: font.size.xs },
});
