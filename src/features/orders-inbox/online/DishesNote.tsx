import Decimal from 'decimal.js';
import { formatCLP, toSafeDecimal } from '@/core/money/money';
import { useStillToCook } from '@/domain/orders/dishesLeft';
import { isClosed } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { useRefunded } from '@/domain/sales/payments/useRefunded';
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { useIsSaleAwaited } from './useAsSold';

/**
 * What the list of an order's dishes can't tell: how much went back, where another device knows for which of them, or
 * that it may have changed.
 */
export function DishesNote({ saleId }: { saleId: string | null }) {
  const { data: sale } = useOrder(saleId);
  const kept = useStillToCook(sale);
  const { refunded } = useRefunded(saleId);
  const isAwaited = useIsSaleAwaited(saleId);
  if (!saleId || isAwaited) return null;
  if (!sale || !kept) {
    return <Doubt text="Así lo pidió el cliente. No pudimos ver si cambió después." />;
  }
  if (!refunded) return <Doubt text="No pudimos ver si se devolvió algo de este pedido." />;
  if (refunded.isZero()) return null;
  const title = `Se devolvieron ${formatCLP(refunded.toFixed())} de este pedido`;
  const isHandedOver = isClosed(sale.status) || sale.status === 'DELIVERED';
  if (isHandedOver || mostPaidFor(sale, kept).greaterThanOrEqualTo(refunded)) {
    // The dishes that are left come to less than the total.
    return <Text variant="caption" tone="muted">{`${title}.`}</Text>;
  }
  return (
    <Callout
      variant="warning"
      title={title}
      description="La lista puede tener algo que el cliente ya no lleva: confirmalo antes de entregar."
    />
  );
}

const Doubt = ({ text }: { text: string }) => (
  <Text variant="caption" style={{ color: colors.warning }}>
    {text}
  </Text>
);

/** For what isn't kept: each unit in whole pesos, with its container and the tax on top. Discounts make it cheaper. */
function mostPaidFor({ items, taxModeSnapshot, taxTotal }: PosOrder, kept: PosOrder): Decimal {
  const net = sumOf(items.map(({ lineTotal }) => lineTotal));
  const isTaxOnTop = taxModeSnapshot === 'EXCLUSIVE' && !net.isZero();
  const withTax = isTaxOnTop ? toSafeDecimal(taxTotal).div(net).plus(1) : 1;
  return sumOf(
    items.map(({ id, quantity, lineTotal, depositTotal }) => {
      const paid = toSafeDecimal(lineTotal).times(withTax).plus(toSafeDecimal(depositTotal));
      const left = kept.items.find((item) => item.id === id)?.quantity ?? 0;
      return paid
        .div(quantity)
        .ceil()
        .times(quantity - left);
    }),
  );
}

const sumOf = (amounts: readonly Parameters<typeof toSafeDecimal>[0][]) =>
  Decimal.sum(0, ...amounts.map((amount) => toSafeDecimal(amount)));
