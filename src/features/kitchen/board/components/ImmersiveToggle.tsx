import Maximize from 'lucide-react-native/icons/maximize';
import Minimize from 'lucide-react-native/icons/minimize';
import { StyleSheet } from 'react-native';
import { setImmersive, useImmersive } from '@/shell/immersiveMode';
import { Glass, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors } from '@/ui/tokens';

/** Gives the tickets the whole screen, on a tablet that only the kitchen uses. */
export function ImmersiveToggle() {
  const appColor = useAppColor();
  const isOn = useImmersive(({ enabled }) => enabled);
  const Glyph = isOn ? Minimize : Maximize;
  return (
    <Pressable
      role="button"
      aria-label={isOn ? 'Salir de pantalla completa' : 'Pantalla completa'}
      aria-selected={isOn}
      aria-pressed={isOn}
      hitSlop={8}
      onPress={() => setImmersive(!isOn)}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Glass interactive style={styles.face}>
        <Glyph size={22} color={isOn ? appColor : colors.textMuted} />
      </Glass>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { borderRadius: 21 },
  pressed: { opacity: 0.8 },
  face: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    overflow: 'hidden',
  },
});
