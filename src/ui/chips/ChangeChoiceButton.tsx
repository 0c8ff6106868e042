/*
 * A round pencil button that stands beside the one chip left in a collapsed `ChipGroup` and opens
 * the group again.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import { StyleSheet } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { colors } from '../tokens';

/**
 * `label` is only read out, so it should name what gets changed.
 */
type ChangeChoiceButtonProps = { label: string; onPress: () => void };

export function ChangeChoiceButton({ label, onPress }: ChangeChoiceButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Pencil size={18} color={colors.danger} />
    </Pressable>
  );
}

/**
 * A radius of 22 is half of 44, which gives a circle. `1A` adds an opacity of about 10% and needs
 * a "#RRGGBB" colour.
 */
const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: `${colors.danger}1A`,
  },
  pressed: { opacity: 0.7 },
});
