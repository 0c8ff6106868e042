import { isClosed } from './orderActions';
import { type OrderFilters, searchOrders } from './ordersApi';
import type { PosOrder } from './types';

const LATEST_LIMIT = 20;
const OPEN_LIMIT = 100;

type NumberedOrders = {
  open: PosOrder[];
  /** Whether there are others, which nobody can charge any more. */
  hasClosed: boolean;
};

/**
 * The latest first. Numbers begin anew with a till, while accounts of the night before may still be open: of two with
 * the same number, people say which one they mean.
 */
export async function openOrdersNumbered(
  orderNumber: string,
  locationId: string | null,
): Promise<NumberedOrders> {
  const search = async (filters: OrderFilters) => {
    const { items } = await searchOrders({ orderNumber, locationId, ...filters });
    // The server also finds the numbers that contain this one.
    return items.filter((order) => String(order.orderNumber) === orderNumber);
  };
  const found = await Promise.all([
    search({ limit: LATEST_LIMIT }),
    // Many closed orders may stand before one that is still open.
    search({ open: true, limit: OPEN_LIMIT }),
  ]);
  const orders = [...new Map(found.flat().map((order) => [order.id, order])).values()];
  const open = orders.filter(({ status }) => !isClosed(status));
  return { open, hasClosed: open.length < orders.length };
}
