/*
 * Draws a number between a minus and a plus button and reports each press as a step of -1 or 1. It
 * keeps no count of its own: the number changes only when the owner passes a new value.
 */
import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import { tabularNums } from '../card/cardStyles';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, radius } from '../tokens';

type StepperProps = {
  value: number;
  /**
   * The lowest value to be reached with minus: with 1 here, a value of 2 can go down and a value
   * of 1 can't.
   */
  least: number;
  /**
   * The upper limit is the owner's to work out, since the stepper knows no maximum.
   */
  canPlus?: boolean;
  minusLabel?: string;
  plusLabel?: string;
  onStep: (delta: 1 | -1) => void;
};

export function Stepper({
  value,
  least,
  canPlus = true,
  minusLabel = 'Quitar uno',
  plusLabel = 'Agregar uno',
  onStep,
}: StepperProps) {
  // Colours the number as soon as it is above zero, whatever the least value is.
  const appColor = useAppColor();
  return (
    <View style={styles.stepper}>
      <StepButton
        label={minusLabel}
        icon={Minus}
        disabled={value <= least}
        onPress={() => onStep(-1)}
      />
      <Text
        aria-live="polite"
        style={[styles.value, tabularNums, value > 0 && { color: appColor }]}
      >
        {value}
      </Text>
      <StepButton label={plusLabel} icon={Plus} disabled={!canPlus} onPress={() => onStep(1)} />
    </View>
  );
}

type StepButtonProps = { label: string; icon: Icon; disabled: boolean; onPress: () => void };

/**
 * Stays in place when disabled, with a fainter disc and icon, so that the number doesn't shift.
 */
function StepButton({ label, icon: Glyph, disabled, onPress }: StepButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, disabled && styles.off, pressed && styles.pressed]}
    >
      <Glyph size={18} color={disabled ? colors.textFaint : colors.text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  stepper: { flexDirection: 'row', alignItems: 'center' },
  value: { minWidth: 34, textAlign: 'center', fontWeight: font.weight.black },
  button: {
    width: 44,
    height: 44,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.09)',
  },
  // Without its disc, what stands centred below the stepper would look as if it didn't.
  off: { backgroundColor: 'rgba(255,255,255,0.04)' },
  pressed: { opacity: 0.6 },
});
