/*
 * Offers the buttons for cash going in and out of a till, and reports the chosen type to its
 * parent, which opens the sheet. What shows follows useCashMovementTypes: cash in needs the
 * permission, while cash out may also rest on somebody who can approve it. While that is still
 * being looked up, the cash-out button is there but disabled, so that its place doesn't change.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import { StyleSheet, View } from 'react-native';
import type { CashMovementType } from '@/domain/open-till/types';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { PressableScale } from '@/ui/motion/PressableScale';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { useCashMovementTypes } from '../../movements/useCashMovementTypes';

export function QuickCashRow({ onPress }: { onPress: (type: CashMovementType) => void }) {
  const view = useKeptClear();
  const { canIn, canOut, showsOut } = useCashMovementTypes();
  // Asks showsOut, not canOut: otherwise somebody without cash in would get no row during the
  // lookup, and it would push the buttons below down on arriving.
  if (!canIn && !showsOut) return null;
  return (
    <View ref={view} style={styles.row}>
      {canIn ? (
        <QuickCash
          icon={ArrowDownLeft}
          label="Entrada"
          color={colors.success}
          onPress={() => onPress('CASH_IN')}
        />
      ) : null}
      {showsOut ? (
        <QuickCash
          disabled={!canOut}
          icon={ArrowUpRight}
          label="Salida"
          color={colors.danger}
          onPress={() => onPress('CASH_OUT')}
        />
      ) : null}
    </View>
  );
}

type QuickCashProps = {
  icon: Icon;
  label: string;
  color: string;
  disabled?: boolean;
  onPress: () => void;
};

/**
 * The icon is renamed because JSX takes a lowercase tag for a built-in element. One colour serves
 * the icon, the label and, at 0.14 opacity, the background.
 */
function QuickCash({ icon: Glyph, label, color, disabled = false, onPress }: QuickCashProps) {
  return (
    <PressableScale
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.button,
        { backgroundColor: withAlpha(color, 0.14) },
        disabled && styles.disabled,
      ]}
    >
      <Glyph size={18} color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  button: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 48,
    borderRadius: radius.md,
  },
  label: { fontWeight: font.weight.bold },
  disabled: { opacity: 0.4 },
});
