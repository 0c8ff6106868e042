/*
 * Draws one tile of the home grid: an icon with an optional count on its corner, and a label
 * below. The whole tile is one button, and the count is part of its spoken name.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, radius, space } from '@/ui/tokens';

type QuickActionProps = {
  label: string;
  icon: Icon;
  tint: string;
  /**
   * Both null and 0 show no badge.
   */
  badge: number | null;
  onPress: () => void;
};

/**
 * Three tiles take 93% of a row and leave the rest for gaps. QuickActions gives its spacers this
 * same width, or the last row would not line up.
 */
export const TILE_WIDTH = '31%';

export function QuickAction({ label, icon, tint, badge, onPress }: QuickActionProps) {
  return (
    <PressableScale
      role="button"
      aria-label={badge ? `${label} (${badge})` : label}
      onPress={onPress}
      style={styles.tile}
    >
      <View>
        <IconTile icon={icon} tint={tint} />
        {badge ? (
          <View style={styles.badge}>
            <Text maxFontSizeMultiplier={1} style={styles.count}>
              {String(badge)}
            </Text>
          </View>
        ) : null}
      </View>
      <Text variant="caption" tone="muted" numberOfLines={1}>
        {label}
      </Text>
    </PressableScale>
  );
}

/**
 * The badge's least width equals the line height of its count, so one digit sits in a circle and
 * more digits widen it to a pill. The count ignores the system's font scaling, which would break
 * that shape.
 */
const styles = StyleSheet.create({
  tile: {
    width: TILE_WIDTH,
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: space.md,
    paddingHorizontal: space.xs,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  badge: {
    position: 'absolute',
    top: -6,
    left: 32,
    minWidth: 20,
    alignItems: 'center',
    paddingHorizontal: 5,
    borderRadius: radius.pill,
    backgroundColor: colors.danger,
  },
  count: {
    fontSize: font.size.xs,
    lineHeight: 20,
    fontWeight: font.weight.bold,
    color: colors.onDanger,
  },
});
