/*
 * Draws one payment method as a pressable tile with the radio role: its icon, its name and, where
 * there is one, its surcharge. The tile keeps no state of its own. The parent says whether it is
 * selected or settled, and a press hands the method's id back through `onSelect`. Selection
 * recolours the border, background, icon and name with the app colour, while the breakpoint
 * decides how low the tile is and how long the surcharge text runs.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { tenderKind } from '../tender/tenderKinds';
import type { PosPaymentMethod } from '../types';

type PaymentMethodTileProps = {
  method: PosPaymentMethod;
  /**
   * Ready for display, such as "+3%". Without it the tile has no second line, and the spoken label
   * ends with the name.
   */
  surchargeLabel?: string;
  isSelected: boolean;
  /** The only one in sight because it was chosen: it can't be pressed. */
  isSettled: boolean;
  onSelect: (id: string) => void;
  /**
   * Comes last in the style array, so what the parent sets wins over the tile's own look, the
   * selected border and the pressed opacity included.
   */
  style: StyleProp<ViewStyle>;
};

export function PaymentMethodTile({
  method: { id, name, type },
  surchargeLabel,
  isSelected,
  isSettled,
  onSelect,
  style,
}: PaymentMethodTileProps) {
  const appColor = useAppColor();
  const { icon: Glyph } = tenderKind(type);
  const color = isSelected ? appColor : colors.text;
  // A turned phone has room for three rows of them, if each is low, and a small one for what stands below.
  const { isLow, isShort } = useBreakpoint();
  // "+3%" becomes "+3% de recargo", unless the screen is low. The spoken label is built from
  // `surchargeLabel` itself, so it stays the same at either size.
  const surcharge = surchargeLabel && (isLow ? surchargeLabel : `${surchargeLabel} de recargo`);
  // Goes into the spoken label alone; the text on the tile remains `name`. A settled "Crédito"
  // with "+3%" is read as "Crédito seleccionado, recargo +3%", which the tests look up word for
  // word.
  const title = isSettled ? `${name} seleccionado` : name;
  return (
    <Pressable
      role="radio"
      aria-label={surchargeLabel ? `${title}, recargo ${surchargeLabel}` : title}
      aria-checked={isSelected}
      aria-selected={isSelected}
      aria-disabled={isSettled}
      disabled={isSettled}
      onPress={() => onSelect(id)}
      style={({ pressed }) => [
        styles.tile,
        isShort && styles.low,
        isSelected && { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
        style,
      ]}
    >
      <Glyph size={20} color={isSelected ? appColor : colors.textMuted} />
      <View style={styles.texts}>
        <FittingText style={[styles.name, { color }]}>{name}</FittingText>
        {surcharge ? (
          <Text numberOfLines={2} style={styles.surcharge}>
            {surcharge}
          </Text>
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * The border is 1 wide in either state, so selecting a tile changes its colour without moving its
 * contents. `low` has to follow `tile` in the array to bring the height from 56 down to 44.
 */
const styles = StyleSheet.create({
  tile: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: 10,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    outlineOffset: -2,
  },
  low: { minHeight: 44, paddingVertical: 0 },
  texts: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: font.weight.medium },
  surcharge: { fontSize: font.size.xs, color: colors.warning },
  pressed: { opacity: 0.8 },
});
