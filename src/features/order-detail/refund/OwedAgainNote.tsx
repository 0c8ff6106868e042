import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';
import { Callout } from '@/ui';
import { space } from '@/ui/tokens';
import { useLastRefunds } from './lastRefunds';
import { owedAgain } from './owedAgain';

type OwedAgainNoteProps = {
  order: PosOrder;
  /** Opens the refunds of the order, which ask. */
  onAnswer: () => void;
};

/** Only for `refundsAreOwedAgain`. For whoever had closed a refund before anybody could ask: its answer was lost. */
export function OwedAgainNote({ order, onAnswer }: OwedAgainNoteProps) {
  const refund = useLastRefunds(({ byOrder }) => byOrder[order.id]);
  const { data: payments } = useOrderPayments(refund ? order.id : null);
  const owed = refund && payments ? owedAgain(order, payments.items, refund) : null;
  return owed ? (
    <View style={styles.aboveButtons}>
      <Callout
        title={`¿El cliente todavía paga los ${formatCLP(owed)} que se le devolvieron?`}
        action={{ label: 'Responder', onPress: onAnswer }}
      />
    </View>
  ) : null;
}

const styles = StyleSheet.create({ aboveButtons: { marginBottom: space.sm } });
