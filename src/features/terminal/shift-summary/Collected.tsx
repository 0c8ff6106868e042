/*
 * Shows what the shift has collected, first as a total and then by payment method. The total
 * appears only with permission. Where there are no methods to list, a sentence gives the reason
 * instead.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { SessionPaymentBreakdown } from '@/domain/open-till/types';
import { CASH_IS_SECRET } from '@/domain/till/expectedCash';
import { TipsIncluded } from '@/domain/till/TipsIncluded';
import { Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { space } from '@/ui/tokens';
import { MethodRows } from './MethodRows';

type CollectedProps = {
  canSee: boolean;
  /** Missing when it could not be read. */
  breakdown: SessionPaymentBreakdown | undefined;
};

export function Collected({ canSee, breakdown }: CollectedProps) {
  return (
    <>
      {canSee ? <Total breakdown={breakdown} /> : null}
      <View style={styles.methods}>
        <Text variant="label" tone="muted">
          Por método de pago
        </Text>
        {breakdown?.items.length ? (
          <MethodRows items={breakdown.items} />
        ) : (
          <Text tone="muted">{reasonForNothing(canSee, breakdown)}</Text>
        )}
      </View>
    </>
  );
}

/**
 * A missing or blind breakdown gives a dash in place of the sum. The count is then undefined or
 * false and gets filtered out, so the caption keeps no stray separator.
 */
function Total({ breakdown }: Pick<CollectedProps, 'breakdown'>) {
  return (
    <View style={styles.total}>
      <Text variant="caption" tone="muted">
        {['Recaudado en el turno', breakdown && !breakdown.blind && paymentCount(breakdown)]
          .filter(Boolean)
          .join(' · ')}
      </Text>
      <FittingText variant="title" style={tabularNums}>
        {!breakdown || breakdown.blind ? '—' : formatCLP(breakdown.totalCollected)}
      </FittingText>
      {breakdown && !breakdown.blind ? <TipsIncluded /> : null}
    </View>
  );
}

function paymentCount({ items }: SessionPaymentBreakdown) {
  // Adds up the payments, not the methods: counts of 3 and 1 give '4 cobros', a single payment '1
  // cobro'.
  const payments = items.reduce((sum, { count }) => sum + count, 0);
  return `${payments} ${payments === 1 ? 'cobro' : 'cobros'}`;
}

function reasonForNothing(canSee: boolean, breakdown: SessionPaymentBreakdown | undefined) {
  // Has to come first: ShiftSummarySheet asks for no till without the permission, and a missing
  // breakdown would otherwise read as a failed load.
  if (!canSee) {
    return 'No tenés permiso para ver el desglose por método (es parte del arqueo de cierre).';
  }
  if (breakdown?.blind) return CASH_IS_SECRET;
  // A breakdown that is there but empty means no payments yet; none at all means that it could not
  // be read.
  return breakdown ? 'Todavía no hay cobros en este turno.' : 'No se pudo cargar el desglose.';
}

const styles = StyleSheet.create({
  total: { gap: 2 },
  methods: { gap: space.sm },
});
