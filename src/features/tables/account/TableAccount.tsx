/*
 * Shows what the orders of a table come to together, with a chip for each order to choose which
 * one is looked at. It holds no state: the caller says which order is shown and hears of presses.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal } from '@/domain/room/tables/accountTotal';
import { Button, Chip, ChipRow, Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { space } from '@/ui/tokens';

type TableAccountProps = {
  orders: readonly PosOrder[];
  /**
   * Undefined, or an id that is not among the orders, leaves the chips without an active one.
   */
  shownId: string | undefined;
  onShow: (orderId: string) => void;
  /** Missing while nothing can be charged at once. */
  onSettle?: () => void;
};

/** What the orders of a table come to together, and the choice of one of them. */
export function TableAccount({ orders, shownId, onShow, onSettle }: TableAccountProps) {
  // The sum covers the orders that were passed in, whichever chip is active. Without onSettle the
  // button is left out instead of being disabled.
  return (
    <View style={styles.account}>
      <View style={styles.header}>
        <View style={styles.texts}>
          <Text variant="caption" tone="muted">
            {`Cuenta de la mesa · ${orders.length} pedidos`}
          </Text>
          <FittingText variant="heading" style={tabularNums}>
            {formatCLP(computeAccountTotal(orders))}
          </FittingText>
        </View>
        {onSettle ? (
          <Button title="Cobrar todo" size="md" fullWidth={false} onPress={onSettle} />
        ) : null}
      </View>
      <ChipRow>
        {orders.map((order) => (
          <Chip
            key={order.id}
            label={orderLabel(order)}
            accessibilityLabel={`Pedido ${orderLabel(order)}`}
            active={order.id === shownId}
            onPress={() => onShow(order.id)}
          />
        ))}
      </ChipRow>
    </View>
  );
}

/**
 * The texts take the width that the button leaves, so the sum is fitted to that space.
 */
const styles = StyleSheet.create({
  account: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1 },
});
