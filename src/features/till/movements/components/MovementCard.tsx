/*
 * Shows one cash movement as a filled card: reason and time on the left, the signed amount on the
 * right, green for cash in and red for cash out. The time is given in the zone that the branch
 * hook returns, and without a date.
 */
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useZoneHere } from '@/domain/branches/branchZone';
import type { CashMovement } from '@/domain/open-till/types';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

export function MovementCard({ movement }: { movement: CashMovement }) {
  // A missing reason is replaced by the name of the type, so the card always has a first line
  // unless the reason is an empty text.
  const { type, amount, reason, createdAt } = movement;
  const zone = useZoneHere();
  // Whatever isn't CASH_IN is shown as cash out. The sign comes from the type and not from the
  // amount: 20000 coming in reads "+$20.000".
  const isEntry = type === 'CASH_IN';
  return (
    <View style={styles.card}>
      <View style={styles.texts}>
        <Text>{reason ?? (isEntry ? 'Ingreso' : 'Egreso')}</Text>
        <Text variant="caption" tone="faint">
          {formatTime(createdAt, undefined, zone)}
        </Text>
      </View>
      <Text tone={isEntry ? 'success' : 'danger'} style={[styles.amount, tabularNums]}>
        {`${isEntry ? '+' : '−'}${formatCLP(amount)}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  texts: { flex: 1, gap: 2 },
  amount: { fontWeight: font.weight.bold },
});
