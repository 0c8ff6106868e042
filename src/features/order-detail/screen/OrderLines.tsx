/*
 * Lists an order's products with what was returned of each, its remarks and, for those allowed to,
 * a way to discount a line. Pressing discount on a row stores its id, which opens
 * `LineDiscountSheet` for that line until it is closed.
 */
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { toDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useStillToCook } from '@/domain/orders/dishesLeft';
import { canAddItems, isChargeable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { RowSeparator, Text } from '@/ui';
import { LineDiscountSheet } from '../LineDiscountSheet';
import { OrderItemRow } from '../lines/OrderItemRow';
import { OrderRemarks } from '../lines/OrderRemarks';

export function OrderLines({ order }: { order: PosOrder }) {
  // Keeping the id and not the item lets the open sheet follow the order when it is read again. If
  // the line has gone by then, `discounted` is undefined and the sheet disappears.
  const [discountedId, setDiscountedId] = useState<string | null>(null);
  const discounted = order.items.find(({ id }) => id === discountedId);
  const { status, total, amountPaid } = order;
  const kept = useStillToCook(order)?.items;
  // Of 3 units with 1 still kept, 2 were returned. A line that `kept` doesn't list counts as
  // returned in full.
  const returnedOf = ({ id, quantity }: PosOrder['items'][number]) =>
    quantity - (kept?.find((item) => item.id === id)?.quantity ?? 0);
  // Asked on a line of its own because a hook behind `&&` would not run on every render.
  const mayDiscount = useCan('POS_APPLY_DISCOUNT');
  // Paid, it would only come to owe its guests something.
  const canDiscount = mayDiscount && canAddItems(status) && isChargeable(status, total, amountPaid);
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
            returned={returnedOf(item)}
            onDiscount={canDiscount ? () => setDiscountedId(item.id) : undefined}
          />
        </Fragment>
      ))}
      <OrderRemarks order={order} />
      {discounted ? (
        <LineDiscountSheet
          orderId={order.id}
          itemId={discounted.id}
          itemName={discounted.productNameSnapshot}
          itemLineTotal={toDecimal(discounted.lineTotal)
            .minus(discounted.discountTotal ?? 0)
            .toNumber()}
          taken={Number(discounted.discountTotal ?? 0)}
          onClose={() => setDiscountedId(null)}
        />
      ) : null}
    </View>
  );
}
