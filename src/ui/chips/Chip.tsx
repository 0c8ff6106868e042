/*
 * Draws a single chip that is on or off, with an optional badge. It keeps no state: the owner
 * passes `active` and changes it in answer to `onPress`. Being on fills the chip with the app
 * colour and switches the label and the badge to colours that can be read on it.
 */
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { innerFocusRing } from './innerFocusRing';

type ChipProps = {
  label: string;
  /** Where the label alone doesn't say what it stands for. */
  accessibilityLabel?: string;
  /**
   * Told to screen readers as both selected and pressed.
   */
  active: boolean;
  onPress: () => void;
  /** A count or a short text; nothing is drawn for 0. */
  badge?: string | number;
};

/**
 * `accessibilityLabel` falls back to `label`, which has to come before it in the pattern. The
 * given label stands for the whole button, so a badge that should be read out has to be worded in
 * it, as in "Pendientes, 3".
 */
export function Chip({ label, accessibilityLabel = label, active, onPress, badge }: ChipProps) {
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-selected={active}
      aria-pressed={active}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        active && { backgroundColor: appColor, borderColor: appColor },
        pressed && styles.pressed,
      ]}
    >
      <Text variant="caption" numberOfLines={1} style={active ? styles.activeLabel : styles.label}>
        {label}
      </Text>
      {badge ? (
        <View style={[styles.badge, active && styles.activeBadge]}>
          <Text variant="caption" style={[styles.count, active && styles.activeCount]}>
            {badge}
          </Text>
        </View>
      ) : null}
    </Pressable>
  );
}

/**
 * The focus ring is spread first, so the keys after it win. The border is there in both states and
 * only changes its colour, which keeps the chip's size the same when it is switched.
 */
const styles = StyleSheet.create({
  chip: {
    ...innerFocusRing,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    maxWidth: '100%',
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  label: { flexShrink: 1, fontWeight: font.weight.medium },
  activeLabel: { flexShrink: 1, fontWeight: font.weight.bold, color: colors.onAccent },
  badge: {
    minWidth: 20,
    paddingHorizontal: 6,
    paddingVertical: 1,
    alignItems: 'center',
    borderRadius: radius.pill,
    backgroundColor: `${colors.warning}24`,
  },
  activeBadge: { backgroundColor: 'rgba(255,255,255,0.22)' },
  count: { fontSize: font.size.xs, fontWeight: font.weight.bold, color: colors.warning },
  activeCount: { color: colors.onAccent },
  pressed: { opacity: 0.8 },
});
