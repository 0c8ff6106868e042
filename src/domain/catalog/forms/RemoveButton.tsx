/*
 * Draws a small icon button in the danger colour that calls back when pressed; the caller does the
 * removing.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet } from 'react-native';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius } from '@/ui/tokens';

type RemoveButtonProps = {
  /**
   * Read aloud in place of the icon, so it should tell which row goes.
   */
  label: string;
  icon?: Icon;
  disabled?: boolean;
  onPress: () => void;
};

/** Takes a row off a list. */
export const RemoveButton = ({
  label,
  icon: Glyph = X,
  disabled = false,
  onPress,
}: RemoveButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.button, (pressed || disabled) && styles.dimmed]}
  >
    <Glyph size={18} color={colors.danger} />
  </Pressable>
);

/**
 * The touch area is 44 by 44 around an icon of 18, which leaves room for a finger.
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
