/*
 * Draws a lone icon that can be pressed. There is no visible text, so `label` is what a screen
 * reader gets.
 */
import { StyleSheet } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { colors, radius } from '../tokens';

type IconButtonProps = {
  icon: Icon;
  label: string;
  color?: string;
  /**
   * Blocks presses and dims the icon, just as a press does.
   */
  disabled?: boolean;
  onPress: () => void;
};

/** An act on the row that it stands in. */
export const IconButton = ({
  icon: Glyph,
  label,
  color = colors.textMuted,
  disabled = false,
  onPress,
}: IconButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.button, (pressed || disabled) && styles.dimmed]}
  >
    <Glyph size={18} color={color} />
  </Pressable>
);

/**
 * The icon is only 18 wide; the box of 44 gives a finger enough room without a `hitSlop`.
 */
const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  dimmed: { opacity: 0.5 },
});
