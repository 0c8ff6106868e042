/*
 * Draws a small rounded button with an icon and a label. `active` tints it with the app colour,
 * and the two layout flags decide what becomes of a long label: it is cut after one line unless
 * `whole` lets it wrap, and `shrink` lets the pill itself get narrower.
 */
import { StyleSheet } from 'react-native';
import { Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type LinePillProps = {
  icon: Icon;
  label: string;
  active?: boolean;
  /**
   * Apart from `label`, so that a short text can have a fuller name: 'Editar' alone doesn't say
   * which line it edits.
   */
  accessibilityLabel: string;
  onPress: () => void;
  /** Gives way to the rest of the row. */
  shrink?: boolean;
  /** Takes as many lines as its label needs: half an allergy is none. */
  whole?: boolean;
};

export function LinePill({
  icon: Glyph,
  label,
  active = false,
  accessibilityLabel,
  onPress,
  shrink = false,
  whole = false,
}: LinePillProps) {
  const appColor = useAppColor();
  const color = active ? appColor : colors.textMuted;
  // The pill is at least 32 high, and `hitSlop` adds 6 above and 6 below, which makes 44 to touch
  // without taking more room in the row.
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        active && { backgroundColor: withAlpha(appColor, 0.14) },
        shrink && styles.shrink,
        whole && styles.whole,
        pressed && styles.pressed,
      ]}
    >
      <Glyph size={14} color={color} />
      <Text
        variant="caption"
        numberOfLines={whole ? undefined : 1}
        style={[styles.label, { color }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * `whole` comes after `pill` in the style list, so its smaller radius wins; a fully rounded end
 * would look odd around several rows of text.
 */
const styles = StyleSheet.create({
  pill: {
    minHeight: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  shrink: { flexShrink: 1 },
  whole: {
    alignSelf: 'flex-start',
    marginTop: space.xs,
    paddingVertical: 6,
    borderRadius: radius.md,
  },
  label: { flexShrink: 1, fontSize: font.size.xs, fontWeight: font.weight.medium },
  pressed: { opacity: 0.7 },
});
