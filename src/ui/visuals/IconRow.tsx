import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';

type IconRowProps = {
  icon: Icon;
  tone?: string;
  title: string;
  /** 1 unless told otherwise. Longer ones are cut. */
  titleLines?: number;
  /** Shares the title's line and keeps its own width. */
  amount?: ReactNode;
  subtitle?: ReactNode;
  trailing?: ReactNode;
  /** Drawn faintly, yet it can still be pressed. */
  dimmed?: boolean;
  /** Without it the row is only read. */
  onPress?: () => void;
  accessibilityLabel?: string;
  accessibilityHint?: string;
};

export function IconRow({
  icon: Glyph,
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
      style={[styles.row, dimmed && styles.dimmed]}
    >
      <View style={[styles.tile, { backgroundColor: `${tone}1F` }]}>
        <Glyph size={20} color={tone} />
      </View>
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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  dimmed: { opacity: 0.45 },
  tile: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1, fontWeight: font.weight.bold },
});
