import { toSafeDecimal } from '@/core/money/money';
import { useStillToCook } from '@/domain/orders/dishesLeft';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOrder } from '@/domain/orders/orderQueries';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';

/** An order as it is by now: once accepted, its sale has what was added since, and not what its guest gave back. */
export function useAsSold(order: OnlineOrder) {
  const { data: sale, isLoading } = useOrder(order.convertedToPosOrderId);
  const kept = useStillToCook(sale);
  return {
    order: sale && kept ? asSold(order, sale, kept) : order,
    isLoading,
  };
}

function asSold(order: OnlineOrder, sale: PosOrder, kept: PosOrder): OnlineOrder {
  const { subtotal, discountTotal, taxTotal, total } = sale;
  // What nobody hands over any more is told whole.
  const { items } = CALLED_OFF.includes(sale.status) ? sale : kept;
  return {
    ...order,
    subtotal,
    discountTotal,
    taxTotal: taxTotal ?? 0,
    total,
    items: items.map((item) => ({ ...item, lineTotal: worthOf(item, sale) })),
  };
}

/** Of the units that are left of a line. */
export function worthOf({ id, quantity, lineTotal }: PosOrder['items'][number], sale: PosOrder) {
  const sold = sale.items.find((item) => item.id === id)?.quantity ?? quantity;
  if (sold === quantity) return lineTotal;
  return toSafeDecimal(lineTotal).times(quantity).div(sold).toFixed(2);
}
