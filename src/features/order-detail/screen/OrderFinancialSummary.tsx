/*
 * Shows an order's total, its balance and, once unfolded, its breakdown. `OrderFinancialSummary`
 * works out what is due and paid and hands both to `Balance`, which shows either the pending sum
 * or that the order is paid, with what was returned or paid in excess. Orders that are empty, or
 * have one of the statuses in `NOTHING_TO_COLLECT`, get no balance.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useRefunded } from '@/domain/sales/payments/useRefunded';
import { Card, Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { AmountRow } from './AmountRow';
import { OrderBreakdown } from './OrderBreakdown';
import { usePaidInExcess } from './usePaidInExcess';

/**
 * With nothing due, `Balance` would call such an order fully paid, so it must not be rendered for
 * these.
 */
const NOTHING_TO_COLLECT: readonly string[] = ['CANCELLED', 'VOIDED', 'REFUNDED'];

/** What the order comes to, what is left to pay and, on demand, how that came about. */
export function OrderFinancialSummary({ order }: { order: PosOrder }) {
  // `OrderBreakdown` is mounted only while this is true, so its own requests wait until somebody
  // unfolds it.
  const [isExpanded, setExpanded] = useState(false);
  // What went back of a closed order is owed by nobody.
  const due = isClosed(order.status) ? 0 : dueOf(order);
  // A missing sum counts as 0. It serves both the check for an empty order and the "Pagado"
  // caption under a pending balance.
  const paid = Number(order.amountPaid ?? 0);
  // Guests who were seated and have ordered nothing yet, or on another account.
  const isEmpty = order.items.length === 0 && paid === 0;
  return (
    <Card style={styles.card}>
      <View style={styles.total}>
        <Text tone="muted">Total de la orden</Text>
        <Text variant="heading" style={tabularNums}>
          {formatCLP(order.total)}
        </Text>
      </View>
      {isEmpty || NOTHING_TO_COLLECT.includes(order.status) ? null : (
        <Balance order={order} due={due} paid={paid} />
      )}
      <Pressable
        role="button"
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={styles.toggle}
      >
        <Text variant="caption" tone="muted" style={styles.strong}>
          {isExpanded ? 'Ocultar desglose y pagos' : 'Ver desglose y pagos'}
        </Text>
        <View style={isExpanded && styles.turned}>
          <ChevronDown size={18} color={colors.textMuted} />
        </View>
      </Pressable>
      {isExpanded ? <OrderBreakdown order={order} /> : null}
    </Card>
  );
}

function Balance({ order, due, paid }: { order: PosOrder; due: number; paid: number }) {
  // Stays 0 until the payments have loaded, and for differences below one peso. So the warning may
  // appear a moment after the row above it.
  const { excess, isRefundable } = usePaidInExcess(order);
  // Refunds matter only in the branch for paid orders. A hook can't be skipped, so it gets null in
  // place of the id while something is due.
  const { refunded } = useRefunded(due > 0 ? null : order.id);
  if (due > 0) {
    return (
      <>
        <AmountRow label="Pendiente de cobro" amount={formatCLP(due)} tone="warning" />
        {paid > 0 ? (
          <Text variant="caption" tone="muted">{`Pagado ${formatCLP(paid)}`}</Text>
        ) : null}
      </>
    );
  }
  // An order of 10.000 with 12.000 paid, none of it returned, is paid and 2.000 over. If the
  // registered payments hold at least that much, people are sent to "Reembolsar"; if not, the
  // money came in online and has to go back the same way.
  return (
    <>
      {refunded?.greaterThan(0) ? (
        <AmountRow label="Pagada · se devolvieron" amount={formatCLP(refunded)} tone="success" />
      ) : (
        <AmountRow label="Pagada por completo" amount="✓" tone="success" />
      )}
      {excess > 0 ? (
        <>
          <AmountRow label="Pagado de más" amount={formatCLP(excess)} tone="warning" />
          <Text variant="caption" tone="muted">
            {isRefundable
              ? 'Devolvelo con "Reembolsar".'
              : 'Se pagó en línea: devolvéselo al cliente por el mismo medio, una sola vez.'}
          </Text>
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.sm },
  total: { gap: 2 },
  toggle: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  strong: { fontWeight: font.weight.medium },
  turned: { transform: [{ rotate: '180deg' }] },
});
