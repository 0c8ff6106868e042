import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { LongNote } from '@/domain/orders/LongNote';
import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder, PosOrderItem } from '@/domain/orders/types';
import { RowSeparator, Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { LineDiscountSheet } from '../LineDiscountSheet';
import { OrderItemRow } from '../lines/OrderItemRow';
import { useUnseenDishes } from './useUnseenDishes';

export function OrderLines({ order }: { order: PosOrder }) {
  const [discounted, setDiscounted] = useState<PosOrderItem | null>(null);
  const unseen = useUnseenDishes(order);
  const canDiscount = useCan('POS_APPLY_DISCOUNT') && canAddItems(order.status);
  return (
    <View>
      <Text variant="label" tone="muted" role="heading">
        {`Productos · ${order.items.length}`}
      </Text>
      {order.items.map((item, index) => (
        <Fragment key={item.id}>
          {index > 0 ? <RowSeparator /> : null}
          <OrderItemRow
            item={item}
            onDiscount={canDiscount ? () => setDiscounted(item) : undefined}
          />
        </Fragment>
      ))}
      {unseen.length > 0 ? (
        <Text variant="caption" tone="muted">
          {`En ninguna pantalla de cocina: ${unseen.join(', ')}`}
        </Text>
      ) : null}
      {order.notes ? (
        <View style={styles.note}>
          <Text variant="caption" tone="muted" style={styles.strong}>
            Nota de la orden
          </Text>
          <LongNote note={order.notes} />
        </View>
      ) : null}
      {discounted ? (
        <LineDiscountSheet
          orderId={order.id}
          itemId={discounted.id}
          itemName={discounted.productNameSnapshot}
          itemLineTotal={toDecimal(discounted.lineTotal)
            .minus(discounted.discountTotal ?? 0)
            .toNumber()}
          isDiscounted={Number(discounted.discountTotal) > 0}
          onClose={() => setDiscounted(null)}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    gap: space.xs,
    marginTop: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  strong: { fontWeight: font.weight.bold },
});
