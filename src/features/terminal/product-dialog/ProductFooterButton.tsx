/*
 * Draws the button that confirms a product dialog, with wording and colours that follow from its
 * props alone. It keeps no state and doesn't check the amount: the dialog decides when it is
 * disabled.
 */
import { StyleSheet } from 'react-native';
import { Text, tabularNums, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type ProductFooterButtonProps = {
  /** A line of the cart is being changed. */
  editing: boolean;
  /** A manager has to agree first. */
  needsApproval?: boolean;
  /** Stands at the right of the title. */
  amount?: string;
  disabled: boolean;
  onPress: () => void;
};

export function ProductFooterButton({
  editing,
  needsApproval = false,
  amount,
  disabled,
  onPress,
}: ProductFooterButtonProps) {
  const appColor = useAppColor();
  // Lower case, as it follows "Autorizar y": a changed line that needs approval reads "Autorizar y
  // guardar", and one that doesn't reads "Guardar".
  const verb = editing ? 'guardar' : 'agregar';
  const title = editing ? 'Guardar' : 'Agregar';
  // Title and amount share this colour, so that both fade when the button is disabled.
  const look = disabled ? styles.off : { color: appColor };
  return (
    <Pressable
      role="button"
      disabled={disabled}
      aria-disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        disabled
          ? styles.disabled
          : { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
      ]}
    >
      <Text style={[styles.title, look]}>{needsApproval ? `Autorizar y ${verb}` : title}</Text>
      {amount ? <Text style={[styles.title, tabularNums, look]}>{amount}</Text> : null}
    </Pressable>
  );
}

/**
 * The button can wrap and has a minimum height instead of a fixed one, so an amount that doesn't
 * fit beside the title moves below it and the button grows.
 */
const styles = StyleSheet.create({
  button: {
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'center',
    columnGap: space.md,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1.5,
  },
  disabled: { borderColor: colors.border },
  pressed: { opacity: 0.8 },
  title: { fontWeight: font.weight.bold },
  off: { color: colors.textFaint },
});
