/*
 * Shows how an order's total is made up, followed by the payments registered for it. The total
 * lines are computed from the order itself, while `Payments` requests its list by the order's id,
 * so the upper half is there before the lower one has loaded. Every payment then looks up its
 * method to find a name.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { buildOrderTotalLines } from '@/domain/orders/orderTotalLines';
import type { PosOrder } from '@/domain/orders/types';
import { isPaymentRefundable } from '@/domain/sales/payments/leftOf';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { paymentName } from '@/domain/sales/payments/paymentName';
import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { RowSeparator, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { AmountRow, TotalRow } from './AmountRow';

/** The lines that make up the total, and the payments made. */
export function OrderBreakdown({ order }: { order: PosOrder }) {
  return (
    <View style={styles.lines}>
      <RowSeparator />
      {buildOrderTotalLines(order).map((line) => (
        <TotalRow key={line.key} line={line} />
      ))}
      <Text variant="label" tone="muted" role="heading" style={styles.heading}>
        Pagos registrados
      </Text>
      <Payments order={order} />
    </View>
  );
}

/**
 * `paidOnWeb` comes with the order and not with the payments list. It gets a row of its own and
 * also keeps "Sin pagos registrados" away when the list is empty.
 */
function Payments({ order: { id, paidOnWeb } }: { order: PosOrder }) {
  const { data, isLoading, isError, refetch } = useOrderPayments(id);
  const payments = data?.items ?? [];
  // An error is shown only while there is no data: when reading again fails, the payments already
  // loaded stay on screen.
  return (
    <StateView
      loading={isLoading}
      error={isError && !data}
      skeletonRows={2}
      onRetry={() => void refetch()}
    >
      {paidOnWeb ? <AmountRow label="Pago en línea" amount={formatCLP(paidOnWeb)} /> : null}
      {payments.length === 0 && !paidOnWeb ? <Text tone="muted">Sin pagos registrados</Text> : null}
      {payments.map((payment) => (
        <Payment key={payment.id} payment={payment} />
      ))}
    </StateView>
  );
}

function Payment({ payment }: { payment: OrderPayment }) {
  // The branch id may be null, which becomes undefined here. Until the methods have loaded the
  // list is empty, so `method` is undefined and `paymentName` has to do with the payment alone.
  const { data: methods = [] } = usePosPaymentMethods(true, useCurrentBranchId() ?? undefined);
  const method = methods.find(({ id }) => id === payment.paymentMethodId);
  const name = paymentName(payment, method);
  // This also guards `isIncomplete`: a payment that has gone back may no longer be refundable, and
  // without this check it would be labelled as one that was not completed.
  const isRefunded = Number(payment.refundedAmount ?? 0) > 0;
  // One that was begun and never completed would pass for a second charge.
  const isIncomplete = !isPaymentRefundable(payment) && !isRefunded;
  return (
    <View>
      <AmountRow
        label={isIncomplete ? `${name} · sin completar` : name}
        amount={formatCLP(payment.amount)}
        tone={isIncomplete ? 'textMuted' : undefined}
      />
      {Number(payment.tip ?? 0) > 0 ? (
        // Vouchers and receipts name both in one.
        <Text variant="caption" tone="muted">
          {`Más ${formatCLP(payment.tip)} de propina`}
        </Text>
      ) : null}
      {isRefunded ? (
        <Text variant="caption" tone="muted">
          {`Reembolsado ${formatCLP(payment.refundedAmount)}`}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.sm },
  heading: { marginTop: space.sm },
});
