/*
 * Draws one role as a pill that can be switched, without state of its own: the parent says whether
 * it is active and reacts to the tap.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type RolePillProps = { label: string; active: boolean; onPress: () => void };

export const RolePill = ({ label, active, onPress }: RolePillProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-selected={active}
    aria-pressed={active}
    onPress={onPress}
    style={({ pressed }) => [styles.pill, active && styles.active, pressed && styles.pressed]}
  >
    <Text
      variant="caption"
      tone={active ? 'accent' : 'muted'}
      numberOfLines={2}
      style={styles.label}
    >
      {label}
    </Text>
  </Pressable>
);

/**
 * The order in the style array counts: active comes after pill and so replaces its border colour.
 * The height is a minimum, which lets a label of two lines grow the pill.
 */
const styles = StyleSheet.create({
  pill: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  active: { borderColor: colors.accent, backgroundColor: withAlpha(colors.accent, 0.1) },
  label: { fontWeight: font.weight.medium, textAlign: 'center' },
  pressed: { opacity: 0.8 },
});
