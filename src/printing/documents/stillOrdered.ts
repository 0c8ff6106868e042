import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import type { PosOrderItem } from '@/domain/orders/types';

export type OrderedItem = Pick<PosOrderItem, 'id' | 'productId' | 'quantity'>;

/** Nothing for the lines of a cart, which the server knows by other ids. */
export const orderedItem = ({
  id,
  productId,
  quantity,
}: Partial<OrderedItem> & Pick<OrderedItem, 'quantity'>): OrderedItem | undefined =>
  id && productId && !id.startsWith(OFFLINE_ORDER_ID) ? { id, productId, quantity } : undefined;

/**
 * A ticket's lines without what was taken off its order while it waited. Where in doubt they stay, as when the
 * server has written a line anew: a paper too many is better than a dish that nobody cooks.
 */
export const stillOrdered = <Line extends { quantity: number }>(
  lines: readonly Line[],
  items: readonly OrderedItem[],
  itemOf: (line: Line) => OrderedItem | undefined,
): Line[] =>
  lines.flatMap((line) => {
    const then = itemOf(line);
    const now = items.find(({ id }) => id === then?.id);
    if (!then || (now && now.quantity >= then.quantity)) return line;
    if (now) return { ...line, quantity: (line.quantity * now.quantity) / then.quantity };
    return items.some(({ productId }) => productId === then.productId) ? line : [];
  });
