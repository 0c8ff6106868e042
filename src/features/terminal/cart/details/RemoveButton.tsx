/*
 * Draws a round button with a cross. It shows no text, so the caller's `label` is what a screen
 * reader announces.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/motion/Pressable';
import { colors } from '@/ui/tokens';

type RemoveButtonProps = { label: string; onPress: () => void };

export const RemoveButton = ({ label, onPress }: RemoveButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
  >
    <X size={18} color={colors.textMuted} />
  </Pressable>
);

/**
 * The radius is half of 44, which makes the square a circle.
 */
const styles = StyleSheet.create({
  remove: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  pressed: { opacity: 0.7 },
});
