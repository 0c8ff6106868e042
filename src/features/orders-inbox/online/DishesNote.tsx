import Decimal from 'decimal.js';
import { formatCLP, toSafeDecimal } from '@/core/money/money';
import { useStillToCook } from '@/domain/orders/dishesLeft';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isClosed } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { worthOf } from './useAsSold';

/**
 * What the list of an order's dishes can't tell: how much went back, where another device knows for which of them, or
 * that it may have changed.
 */
export function DishesNote({ order }: { order: OnlineOrder }) {
  const { data: sale, isLoadingError } = useOrder(order.convertedToPosOrderId);
  const kept = useStillToCook(sale);
  // Read together with the sale, or the note would push away buttons that people are about to press.
  const { data: payments } = useOrderPayments(order.convertedToPosOrderId);
  if (isLoadingError) {
    return (
      <Text variant="caption" style={{ color: colors.warning }}>
        Así lo pidió el cliente. No pudimos ver si cambió después.
      </Text>
    );
  }
  if (!sale || !kept || !payments) return null;
  const refunded = sumOf(payments.items.map(({ refundedAmount }) => refundedAmount));
  if (refunded.isZero()) return null;
  const title = `Se devolvieron ${formatCLP(refunded.toFixed())} de este pedido`;
  if (isClosed(sale.status) || sale.status === 'DELIVERED') {
    return <Text variant="caption" tone="muted">{`${title}.`}</Text>;
  }
  // Discounts make a dish cheaper than its line says.
  if (worthOfAll(sale, sale).minus(worthOfAll(kept, sale)).greaterThanOrEqualTo(refunded)) {
    return null;
  }
  return (
    <Callout
      variant="warning"
      title={title}
      description="La lista puede tener algo que el cliente ya no lleva: confirmalo antes de entregar."
    />
  );
}

const sumOf = (amounts: readonly Parameters<typeof toSafeDecimal>[0][]) =>
  Decimal.sum(0, ...amounts.map((amount) => toSafeDecimal(amount)));

const worthOfAll = ({ items }: PosOrder, sale: PosOrder) =>
  sumOf(items.map((item) => worthOf(item, sale)));
