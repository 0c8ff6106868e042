/*
 * Draws the rows an option can take: one to choose, one to leave out an ingredient, and one to
 * count. The first two share `PressableRow`, which carries the tint, the disabled look and the
 * state for screen readers. The counted row is a plain group instead, because its stepper takes
 * the taps. None of them stores a choice: they show their props and report taps through `onPress`
 * or `onStep`.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Stepper, Text, tabularNums, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { INCLUDED } from '../modifierGroupTexts';
import { Ring } from './Ring';

/**
 * For `RemovalRow` chosen means left out: "Cebolla" then turns into "Sin Cebolla", struck through
 * and in the warning colour.
 */
type OptionProps = { name: string; isChosen: boolean };

/** An option of which there is none or one. */
export function ChoiceRow({
  name,
  isChosen,
  price,
  disabled,
  onPress,
}: OptionProps & { price: string; disabled: boolean; onPress: () => void }) {
  const appColor = useAppColor();
  return (
    <PressableRow isChosen={isChosen} tint={appColor} disabled={disabled} onPress={onPress}>
      <Text style={[styles.name, isChosen && { color: appColor }]}>{name}</Text>
      <PriceText price={price} style={isChosen && { color: appColor }} />
      {isChosen ? <CircleCheck size={20} color={appColor} /> : <Ring />}
    </PressableRow>
  );
}

/** An ingredient that can be left out. */
export const RemovalRow = ({ name, isChosen, onPress }: OptionProps & { onPress: () => void }) => (
  <PressableRow isChosen={isChosen} tint={colors.warning} onPress={onPress}>
    <Text style={[styles.name, isChosen && styles.removed]}>{isChosen ? `Sin ${name}` : name}</Text>
  </PressableRow>
);

type PressableRowProps = {
  isChosen: boolean;
  /**
   * Laid behind a chosen row at a tenth of its strength; the text and the icons take their colours
   * from the caller.
   */
  tint: string;
  disabled?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/**
 * The order of the styles matters, as later ones win: `low` has to follow `row` to bring the least
 * height from 56 down to 48.
 */
function PressableRow({ isChosen, tint, disabled = false, onPress, children }: PressableRowProps) {
  const { isLow } = useBreakpoint();
  return (
    <Pressable
      role="button"
      aria-selected={isChosen}
      aria-pressed={isChosen}
      disabled={disabled}
      aria-disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        isLow && styles.low,
        isChosen && { backgroundColor: withAlpha(tint, 0.1) },
        disabled && styles.disabled,
        pressed && styles.pressed,
      ]}
    >
      {children}
    </Pressable>
  );
}

type CountedRowProps = {
  name: string;
  qty: number;
  /**
   * Without a price the name stands alone in the row.
   */
  price?: string;
  /**
   * Holds back the plus only, so that a full group can still be reduced.
   */
  canPlus: boolean;
  /**
   * Receives the change and not the new quantity, which the caller has to work out.
   */
  onStep: (delta: 1 | -1) => void;
};

/** An option that can be taken several times. */
export function CountedRow({ name, qty, price, canPlus, onStep }: CountedRowProps) {
  const appColor = useAppColor();
  const isChosen = qty > 0;
  return (
    <View
      role="group"
      aria-label={name}
      style={[styles.row, isChosen && { backgroundColor: withAlpha(appColor, 0.1) }]}
    >
      <View style={styles.texts}>
        <Text style={[styles.strong, isChosen && { color: appColor }]}>{name}</Text>
        {price ? <PriceText price={price} /> : null}
      </View>
      <Stepper value={qty} least={0} canPlus={canPlus} onStep={onStep} />
    </View>
  );
}

/**
 * The colour for `INCLUDED` comes last so that it also beats the accent of a chosen row. The text
 * is compared with the constant itself, so a caller must pass exactly that and not a wording of
 * its own.
 */
const PriceText = ({ price, style }: { price: string; style?: StyleProp<TextStyle> }) => (
  <Text
    variant="caption"
    tone="muted"
    style={[tabularNums, style, price === INCLUDED && { color: colors.success }]}
  >
    {price}
  </Text>
);

/**
 * `name` stretches to push the price and the mark to the right, while `strong` leaves that to the
 * `texts` column around it.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: 6,
    // The ring of the keyboard focus would lie under the next row.
    outlineOffset: -3,
  },
  // A turned phone shows three of them at once.
  low: { minHeight: 48 },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.4 },
  texts: { flex: 1, gap: 2 },
  name: { flex: 1, fontWeight: font.weight.medium },
  strong: { fontWeight: font.weight.medium },
  removed: { color: colors.warning, textDecorationLine: 'line-through' },
});
