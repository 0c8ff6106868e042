/*
 * Warns whoever charges one order that its table owes more than that. The outer component lets
 * through only an order with a table and something left to charge, and the inner one looks up what
 * the others owe.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue, isChargeable } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { Text } from '@/ui';
import { useOthersDue } from './useOthersDue';

type TableDebtNoteProps = { order: PosOrder; style?: StyleProp<TextStyle> };

/** Which of a table's orders is about to be charged, and what all of them come to. */
export const TableDebtNote = ({ order, style }: TableDebtNoteProps) =>
  order.tableId && isChargeable(order.status, order.total, order.amountPaid) ? (
    <TableDebt order={order} style={style} />
  ) : null;

function TableDebt({ order, style }: TableDebtNoteProps) {
  const othersDue = useOthersDue(order);
  if (othersDue === 0) return null;
  // With 3000 left on this order and 5000 on the others, the note says 8000.
  const all = toDecimal(balanceDue(order.total, order.amountPaid)).plus(othersDue);
  return (
    <Text variant="caption" tone="muted" style={style}>
      {`Es solo la orden ${orderLabel(order)}. La mesa debe ${formatCLP(all)} en total.`}
    </Text>
  );
}
