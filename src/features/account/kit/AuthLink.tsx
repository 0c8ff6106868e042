/*
 * Draws a small text link with an optional icon, for the side paths of a form. It navigates
 * nowhere by itself: the caller decides in onPress.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { authColors, font } from '@/ui/tokens';

type AuthLinkProps = {
  label: string;
  icon?: Icon;
  onPress: () => void;
  disabled?: boolean;
  /**
   * Swaps the accent for a quieter colour, on icon and label alike.
   */
  muted?: boolean;
};

export function AuthLink({
  label,
  icon: Glyph,
  onPress,
  disabled = false,
  muted = false,
}: AuthLinkProps) {
  return (
    <Pressable
      role="link"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.link, (disabled || pressed) && styles.faded]}
    >
      {Glyph && <Glyph size={14} color={muted ? authColors.textMuted : authColors.accent} />}
      <Text variant="caption" style={[styles.label, muted && styles.muted]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The link is 44 high to be easy to tap, but the negative margins let it take up just 44 - 4 - 4 =
 * 36 in the layout.
 */
const styles = StyleSheet.create({
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 6,
    minHeight: 44,
    marginVertical: -4,
  },
  faded: { opacity: 0.5 },
  label: { fontWeight: font.weight.medium, textAlign: 'center', color: authColors.accent },
  muted: { color: authColors.textMuted },
});
