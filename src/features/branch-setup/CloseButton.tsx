/*
 * Draws the round cross that closes a page, and hands the press to leaveForm instead of calling
 * onPress itself, so that typed work has its say first.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/motion/Pressable';
import { useLeaveForm } from '@/ui/sheet/typedWork';
import { colors, radius } from '@/ui/tokens';

export function CloseButton({ onPress }: { onPress: () => void }) {
  const leaveForm = useLeaveForm();
  return (
    <Pressable
      role="button"
      aria-label="Cerrar"
      hitSlop={8}
      onPress={() => leaveForm(onPress)}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <X size={20} color={colors.textMuted} />
    </Pressable>
  );
}

/**
 * With the hitSlop of 8 on each side, the 40 points become a touch area of 56.
 */
const styles = StyleSheet.create({
  button: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  pressed: { opacity: 0.7 },
});
