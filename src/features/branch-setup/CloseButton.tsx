import X from 'lucide-react-native/icons/x';
import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius } from '@/ui/tokens';

export const CloseButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label="Cerrar"
    hitSlop={8}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <X size={20} color={colors.textMuted} />
  </Pressable>
);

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
