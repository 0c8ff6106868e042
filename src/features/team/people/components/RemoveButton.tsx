/*
 * Draws a round X button whose label is only spoken, since the icon has no text. While disabled it
 * takes no presses and fades. It asks nothing before calling onPress, so any confirmation is up to
 * the caller.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, withAlpha } from '@/ui/tokens';

type RemoveButtonProps = { label: string; disabled: boolean; onPress: () => void };

/** Ends a row that can be taken away. */
export const RemoveButton = ({ label, disabled, onPress }: RemoveButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    hitSlop={4}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed, disabled && styles.disabled]}
  >
    <X size={18} color={colors.danger} />
  </Pressable>
);

/**
 * With a hitSlop of 4 on each side, presses count over 44.
 */
const SIZE = 36;

/**
 * In the button's style list disabled comes after pressed, so its opacity wins if both apply.
 */
const styles = StyleSheet.create({
  button: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    backgroundColor: withAlpha(colors.danger, 0.12),
  },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
});
