import { toSafeDecimal } from '@/core/money/money';
import { useStillToCook } from '@/domain/orders/dishesLeft';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOrder } from '@/domain/orders/orderQueries';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { useRefunded } from '@/domain/sales/payments/useRefunded';

/** An order as it is by now: once accepted, its sale has what was added since, and not what its guest gave back. */
export function useAsSold(order: OnlineOrder) {
  const { data: sale } = useOrder(order.convertedToPosOrderId);
  const left = useSaleLeft(sale);
  const isLoading = useIsSaleAwaited(order.convertedToPosOrderId);
  return { order: left ? asSold(order, left) : order, isLoading };
}

/** Whether people wait for what became of an order. They do so once, and not for long. */
export function useIsSaleAwaited(saleId: string | null): boolean {
  const { data: sale, isLoading, isFetched } = useOrder(saleId);
  // Told later, it would push away buttons that people are about to press.
  const { isLoading: isRefundLoading } = useRefunded(saleId);
  const isAwaited = (isLoading && !isFetched) || (sale !== undefined && isRefundLoading);
  const isInVain = useWaitsInVain(isAwaited);
  return isAwaited && !isInVain;
}

const asSold = (
  order: OnlineOrder,
  { items, subtotal, discountTotal, taxTotal, total }: PosOrder,
): OnlineOrder => ({ ...order, items, subtotal, discountTotal, taxTotal: taxTotal ?? 0, total });

/** With the dishes that its guest keeps. What nobody hands over any more is told whole. */
export function useSaleLeft(sale: PosOrder | undefined): PosOrder | undefined {
  const kept = useStillToCook(sale);
  if (!sale || !kept || CALLED_OFF.includes(sale.status)) return sale;
  return {
    ...sale,
    items: kept.items.map((item) => ({ ...item, lineTotal: worthOf(item, sale) })),
  };
}

/** Of the units that are left of a line. */
function worthOf({ id, quantity, lineTotal }: PosOrder['items'][number], sale: PosOrder) {
  const sold = sale.items.find((item) => item.id === id)?.quantity ?? quantity;
  if (sold === quantity) return lineTotal;
  return toSafeDecimal(lineTotal).times(quantity).div(sold).toFixed(2);
}
