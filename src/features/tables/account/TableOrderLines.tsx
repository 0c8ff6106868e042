import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { OrderItemRow } from '@/features/order-detail/lines/OrderItemRow';
import { OrderRemarks } from '@/features/order-detail/lines/OrderRemarks';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { space } from '@/ui/tokens';

/** What an order holds, and what is left to pay of it. */
export function TableOrderLines({ order }: { order: PosOrder }) {
  const { items, total, amountPaid } = order;
  const isPartlyPaid = Number(amountPaid ?? 0) > 0;
  return (
    <View>
      <Text variant="label" tone="muted" role="heading">
        {`Productos · ${items.length}`}
      </Text>
      {items.map((item, index) => (
        <Fragment key={item.id}>
          {index > 0 ? <RowSeparator /> : null}
          <OrderItemRow item={item} />
        </Fragment>
      ))}
      <OrderRemarks order={order} />
      <View style={styles.amount}>
        <Text variant="caption" tone="muted">
          {isPartlyPaid ? 'Saldo a cobrar' : 'Importe de este pedido'}
        </Text>
        <Text variant="heading" style={tabularNums}>
          {formatCLP(balanceDue(total, amountPaid))}
        </Text>
        {isPartlyPaid ? (
          <Text variant="caption" tone="muted">
            {`Total ${formatCLP(total)} · Pagado ${formatCLP(amountPaid)}`}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  amount: { marginTop: space.md },
});
