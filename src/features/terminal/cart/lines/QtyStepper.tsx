/*
 * Shows a quantity between a button that lowers it and one that raises it. Nothing is kept here: a
 * press calls `onDec` or `onInc`, and the new number comes back as `qty`. At 1 or less the minus
 * gives way to a bin, which still calls `onDec`.
 */
import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, withAlpha } from '@/ui/tokens';

type QtyStepperProps = {
  qty: number;
  onDec: () => void;
  /** Also called while `incDisabled`, to say why nothing is added. */
  onInc: () => void;
  /**
   * Changes the look and the label of the plus button but doesn't block it, so the caller must
   * refuse the extra unit in `onInc`.
   */
  incDisabled: boolean;
};

/**
 * The bin has a key and the minus has none, so React mounts a new button when `qty` goes from 2 to
 * 1 and doesn't reuse the one under the finger.
 */
export const QtyStepper = ({ qty, onDec, onInc, incDisabled }: QtyStepperProps) => (
  <View style={styles.stepper}>
    {qty <= 1 ? (
      <StepButton
        // Another button, or the second of two quick taps would take the line away.
        key="remove"
        label="Quitar de la orden"
        icon={Trash2}
        color={colors.danger}
        fill={withAlpha(colors.danger, 0.14)}
        onPress={onDec}
      />
    ) : (
      <StepButton label="Restar uno" icon={Minus} onPress={onDec} />
    )}
    <Text aria-live="polite" style={[styles.qty, tabularNums]}>
      {qty}
    </Text>
    <StepButton
      label={incDisabled ? 'Sin stock para sumar más' : 'Sumar uno'}
      icon={Plus}
      dimmed={incDisabled}
      onPress={onInc}
    />
  </View>
);

type StepButtonProps = {
  label: string;
  icon: Icon;
  color?: string;
  fill?: string;
  /**
   * Fades the button and nothing more: it goes on taking presses.
   */
  dimmed?: boolean;
  onPress: () => void;
};

const StepButton = ({
  label,
  icon: Glyph,
  color = colors.text,
  fill = 'rgba(255,255,255,0.09)',
  dimmed = false,
  onPress,
}: StepButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [
      styles.button,
      { backgroundColor: fill },
      dimmed && styles.dimmed,
      pressed && styles.pressed,
    ]}
  >
    <Glyph size={18} color={color} />
  </Pressable>
);

/**
 * `minWidth` and digits of equal width keep the buttons in place while the number changes, as from
 * 9 to 10.
 */
const styles = StyleSheet.create({
  stepper: { flexDirection: 'row', alignItems: 'center' },
  qty: { minWidth: 32, textAlign: 'center', fontWeight: font.weight.black },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  dimmed: { opacity: 0.4 },
  pressed: { opacity: 0.6 },
});
