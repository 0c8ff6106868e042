/*
 * Draws one line of a report list: a tinted tile with an icon or a rank, a title with an optional
 * subtitle, and an optional figure and badge. The whole row is a single accessible element, so its
 * label is put together from the same texts that are shown. `ReportGroup` supplies the list around
 * it and the lines between rows.
 */
import { StyleSheet, View } from 'react-native';
import { Badge, Text, tabularNums, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type ReportRowProps = {
  title: string;
  subtitle?: string;
  value?: string;
  /**
   * Without it the figure keeps the colour of its text style, so `undefined`, which `signColor`
   * gives for 0, is a valid value.
   */
  valueColor?: string;
  /** From 1. */
  rank?: number;
  /** Takes the place of the rank. */
  icon?: Icon;
  /**
   * Colours the icon or rank at full strength and the tile behind it at 0.14; the app colour
   * stands in when it is left out.
   */
  tone?: string;
  badge?: { label: string; color: string };
};

export function ReportRow({
  title,
  subtitle,
  value,
  valueColor,
  rank,
  icon: Glyph,
  tone,
  badge,
}: ReportRowProps) {
  // Read on every render, even when `tone` is given, because a hook can't be called conditionally.
  const appColor = useAppColor();
  const color = tone ?? appColor;
  // What a screen reader says. The rank stays in it even when an icon covers it on the screen.
  // Missing and empty parts are filtered out: rank 1, title "Centro" and badge "Alerta" give "1.,
  // Centro, Alerta".
  const texts = [rank && `${rank}.`, title, subtitle, value, badge?.label];
  return (
    <View
      accessible
      role="listitem"
      aria-label={texts.filter(Boolean).join(', ')}
      style={styles.row}
    >
      <View style={[styles.tile, { backgroundColor: withAlpha(color, 0.14) }]}>
        {Glyph ? (
          <Glyph size={16} color={color} />
        ) : (
          <Text variant="caption" style={[styles.strong, tabularNums, { color }]}>
            {rank}
          </Text>
        )}
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {subtitle ? (
          <Text tone="muted" numberOfLines={2} style={styles.small}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {value ? (
        <Text
          numberOfLines={1}
          style={[styles.strong, tabularNums, valueColor !== undefined && { color: valueColor }]}
        >
          {value}
        </Text>
      ) : null}
      {badge ? <Badge {...badge} /> : null}
    </View>
  );
}

/**
 * The texts take the width that the tile, figure and badge leave over, so a long title is cut to
 * its one line instead of pushing the figure out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  tile: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontWeight: font.weight.medium },
  small: { fontSize: font.size.xs },
  strong: { fontWeight: font.weight.bold },
});
