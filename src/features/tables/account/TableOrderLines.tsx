/*
 * Lists one order for whoever serves its table: name, products, what changes the total, remarks,
 * parts, and the amount left to pay. The helpers at the end work out which changes deserve a row,
 * so that a total that differs from the sum of the products is explained.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { buildOrderTotalLines, type OrderTotalLine } from '@/domain/orders/orderTotalLines';
import type { PosOrder } from '@/domain/orders/types';
import { OrderItemRow } from '@/features/order-detail/lines/OrderItemRow';
import { OrderRemarks } from '@/features/order-detail/lines/OrderRemarks';
import { TotalRow } from '@/features/order-detail/screen/AmountRow';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import { TableOrderParts } from './TableOrderParts';

/** What an order holds, and what is left to pay of it. */
export function TableOrderLines({ order }: { order: PosOrder }) {
  const { items, orderName, total, amountPaid } = order;
  // Goes through a number because the amount can be a text: "0.00" is truthy as a text, but 0 as a
  // number. It decides both the label and the extra line with total and paid.
  const isPartlyPaid = Number(amountPaid ?? 0) > 0;
  const changes = totalChanges(order);
  return (
    <View>
      {/* Others may sit there by now, who would pay for it. */}
      {orderName ? <Text style={styles.name}>{orderName}</Text> : null}
      <Text variant="label" tone="muted" role="heading">
        {`Productos · ${items.length}`}
      </Text>
      {items.map((item, index) => (
        <Fragment key={item.id}>
          {index > 0 ? <RowSeparator /> : null}
          <OrderItemRow item={item} />
        </Fragment>
      ))}
      {changes.length > 0 ? (
        <View style={styles.changes}>
          {changes.map((line) => (
            <TotalRow key={line.label} line={line} />
          ))}
        </View>
      ) : null}
      <OrderRemarks order={order} />
      <TableOrderParts orderId={order.id} />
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

/** What makes the total another sum than that of its lines, such as the surcharge of a card. */
function totalChanges(order: PosOrder): Pick<OrderTotalLine, 'label' | 'amount' | 'negative'>[] {
  // With 1500 off the order and 1000 of it shown at the products, 500 remain for a row here. With
  // the full 1500, people would count the 1000 twice.
  const discount = orderDiscount(order);
  // The subtotal is no change, and the discount line is left out because the rest computed above
  // replaces it. Amounts below one peso are dropped.
  const others = buildOrderTotalLines(order).filter(
    ({ key, kind, amount }) =>
      kind === 'sum' && key !== 'subtotal' && key !== 'discount' && amount >= 1,
  );
  // Also catches a rest of zero, or a negative one where the products show more than the order
  // does.
  if (discount < 1) return others;
  return [{ label: 'Descuento a toda la orden', amount: discount, negative: true }, ...others];
}

/** What was taken off none of its lines, which show their own. */
const orderDiscount = ({ items, discountTotal }: PosOrder) =>
  items
    .reduce((rest, item) => rest.minus(item.discountTotal ?? 0), toDecimal(discountTotal ?? 0))
    .toNumber();

const styles = StyleSheet.create({
  name: { marginBottom: space.xs, fontWeight: font.weight.bold },
  changes: { marginTop: space.sm },
  amount: { marginTop: space.md },
});
