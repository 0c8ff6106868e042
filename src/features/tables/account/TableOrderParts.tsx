/*
 * Shows the parts of a divided order with their state and sum, and draws nothing for an order that
 * is not divided.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { isLive } from '@/domain/sales/order-splits/splitPayments';
import { useOrderSplits } from '@/domain/sales/order-splits/splitQueries';
import { AmountRow } from '@/features/order-detail/screen/AmountRow';
import { splitStatus } from '@/features/order-detail/split-by-item/partLooks';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';

/** In which parts a divided order is charged, and which of them are paid. */
export function TableOrderParts({ orderId }: { orderId: string }) {
  // While the parts are not read yet the list is empty, so the order around it is drawn without
  // waiting.
  const { data: splits = [] } = useOrderSplits(orderId);
  // Filtered before counting, so the number in the heading is that of the rows below it. Paid
  // parts get the success tone.
  const parts = splits.filter(isLive);
  if (parts.length === 0) return null;
  return (
    <View style={styles.parts}>
      <Text variant="label" tone="muted" role="heading">
        {parts.length === 1 ? 'Dividida · 1 parte' : `Dividida en ${parts.length} partes`}
      </Text>
      {parts.map(({ id, label, total, status }) => (
        <AmountRow
          key={id}
          label={`${label} · ${splitStatus(status).label}`}
          amount={formatCLP(total)}
          tone={status === 'PAID' ? 'success' : undefined}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ parts: { gap: space.xs, marginTop: space.md } });
