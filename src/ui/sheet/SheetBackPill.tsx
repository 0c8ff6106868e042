/*
 * Draws a round glass button with an arrow to the left and passes presses on to its owner. The
 * arrow has no text, so `label` is all that a screen reader can say of it.
 */
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { StyleSheet } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { Glass } from '../state/Glass';
import { colors } from '../tokens';

/**
 * Half of it is the corner radius, which makes a circle. With the `hitSlop` of 8 on each side,
 * touches count within 60 by 60.
 */
const SIZE = 44;

type SheetBackPillProps = { label: string; onPress: () => void };

export const SheetBackPill = ({ label, onPress }: SheetBackPillProps) => (
  <Pressable
    role="button"
    aria-label={label}
    hitSlop={8}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <Glass style={styles.face}>
      <ArrowLeft size={20} color={colors.text} />
    </Glass>
  </Pressable>
);

const styles = StyleSheet.create({
  button: { borderRadius: SIZE / 2 },
  pressed: { opacity: 0.7 },
  face: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
