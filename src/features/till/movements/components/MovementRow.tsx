/*
 * Shows one cash movement as a plain list row with an arrow icon, the reason, the payment method
 * with date and time, and the signed amount. Colour, arrow, fallback text and sign all follow from
 * whether the type is CASH_IN.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useZoneHere } from '@/domain/branches/branchZone';
import type { CashMovement } from '@/domain/open-till/types';
import { IconTile, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

export function MovementRow({ movement }: { movement: CashMovement }) {
  // An empty reason counts as none and gives way to a general text. Without a payment method's
  // name the row says "Efectivo".
  const { type, amount, reason, paymentMethodName, createdAt } = movement;
  // Dates follow the branch's zone rather than the device's, so a movement reads the same on a
  // phone set to another zone.
  const zone = useZoneHere();
  const isEntry = type === 'CASH_IN';
  // One colour serves both icon and amount, so the two can't disagree about the direction.
  const color = isEntry ? colors.success : colors.danger;
  const Glyph = isEntry ? ArrowDownLeft : ArrowUpRight;
  return (
    <View style={styles.row}>
      <IconTile icon={Glyph} tint={color} />
      <View style={styles.texts}>
        <Text style={styles.strong}>
          {reason || (isEntry ? 'Entrada de efectivo' : 'Salida de efectivo')}
        </Text>
        <Text variant="caption" tone="faint">
          {`${paymentMethodName ?? 'Efectivo'} · ${formatDateTime(createdAt, undefined, zone)}`}
        </Text>
      </View>
      <Text style={[styles.strong, tabularNums, { color }]}>
        {`${isEntry ? '+' : '-'} ${formatCLP(amount)}`}
      </Text>
    </View>
  );
}

/**
 * The texts take the room that icon and amount leave, and minWidth 0 lets a long reason wrap
 * instead of pushing the amount out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
});
