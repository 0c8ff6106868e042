import { isClosed } from './orderActions';
import { type OrderFilters, searchOrders } from './ordersApi';
import type { PosOrder } from './types';

const FIRST_LIMIT = 20;
const SECOND_LIMIT = 100;

type NumberedOrders = {
  open: PosOrder[];
  /** Whether there are others, which nobody can charge any more. */
  hasClosed: boolean;
};

/** The server also finds the numbers that contain this one. */
export async function openOrdersNumbered(
  orderNumber: string,
  locationId: string | null,
): Promise<NumberedOrders> {
  const search = async (filters: OrderFilters) => {
    const { items, meta } = await searchOrders({ orderNumber, locationId, ...filters });
    return { found: items.filter((order) => String(order.orderNumber) === orderNumber), meta };
  };
  const { found, meta } = await search({ limit: FIRST_LIMIT });
  const open = found.filter(({ status }) => !isClosed(status));
  const hasClosed = open.length < found.length;
  if (open.length > 0 || meta.total <= FIRST_LIMIT) return { open, hasClosed };
  // Many closed orders with longer numbers may stand before the one that is still open.
  const rest = await search({ open: true, limit: SECOND_LIMIT });
  return { open: rest.found.filter(({ status }) => !isClosed(status)), hasClosed };
}
