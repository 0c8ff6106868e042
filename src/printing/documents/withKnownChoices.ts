import { isComboChoice } from '@/domain/orders/buildOfflinePrintOrder';
import type { PrintedOrder } from '@/domain/orders/printedOrder';

type Item = PrintedOrder['items'][number];

/**
 * The server may leave out what was chosen for a combo. Right after the sale, this device still knows:
 * `sold` are the same dishes, in the same order.
 */
export function withKnownChoices<Order extends PrintedOrder>(order: Order, sold: PrintedOrder) {
  if (order.items.length !== sold.items.length) return order;
  const items = order.items.map((item, index) => addChoices(item, sold.items[index]));
  return { ...order, items };
}

function addChoices<Dish extends Item>(item: Dish, sold: Item | undefined): Dish {
  if (item.components?.length || !sold?.productNameSnapshot.startsWith(item.productNameSnapshot))
    return item;
  const options = [...sold.options.filter(isComboChoice), ...item.options];
  return { ...item, components: sold.components, options };
}
