/*
 * Lays out a list row with an icon tile, a column for the title, amount and subtitle, and an
 * optional node at the end. The whole row is one pressable: with onPress it has the role of a
 * button, and without it the press is disabled and no role is set.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, SWITCHED_OFF, space } from '../tokens';
import { IconTile } from './IconTile';

type IconRowProps = {
  icon: Icon;
  /**
   * Colours the icon and, at a strength of 0.12, the tile behind it. It has to be "#RRGGBB", since
   * IconTile adds an alpha to it.
   */
  tone?: string;
  title: string;
  /** 1 unless told otherwise. Longer ones are cut. */
  titleLines?: number;
  /** Shares the title's line and keeps its own width. */
  amount?: ReactNode;
  /**
   * A text becomes a muted caption cut to one line; any other node is drawn as it is given.
   */
  subtitle?: ReactNode;
  trailing?: ReactNode;
  /** Its record is switched off. */
  dimmed?: boolean;
  /** Without it the row is only read. */
  onPress?: () => void;
  /**
   * The title stands in for it, and that leaves out the amount and the subtitle.
   */
  accessibilityLabel?: string;
  accessibilityHint?: string;
};

export function IconRow({
  icon,
  tone = colors.accent,
  title,
  titleLines = 1,
  amount,
  subtitle,
  trailing,
  dimmed = false,
  onPress,
  accessibilityLabel,
  accessibilityHint,
}: IconRowProps) {
  return (
    <PressableScale
      role={onPress ? 'button' : undefined}
      aria-label={accessibilityLabel ?? title}
      accessibilityHint={accessibilityHint}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.row, dimmed && SWITCHED_OFF]}
    >
      <IconTile icon={icon} tint={tone} size={46} strength={0.12} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={titleLines} style={styles.title}>
            {title}
          </Text>
          {amount}
        </View>
        {typeof subtitle === 'string' ? (
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {subtitle}
          </Text>
        ) : (
          subtitle
        )}
      </View>
      {trailing}
    </PressableScale>
  );
}

/**
 * On the web a flex item won't get narrower than its content unless minWidth is 0; with it a long
 * title is cut and the trailing node keeps its place.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1, fontWeight: font.weight.bold },
});
