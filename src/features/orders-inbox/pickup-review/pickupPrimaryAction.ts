import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { scannedOnlineOrderAction } from '@/domain/sales/scanning/scannedOrderAction';

export type PickupAction = 'deliver' | 'collect-prepay' | 'go-to-detail';

/** What to do for a customer who has come to collect an order. */
export function pickupPrimaryAction(order: OnlineOrder, now?: number): PickupAction {
  const isClosed = order.status === 'CANCELLED' || order.status === 'DELIVERED';
  if (isClosed || isFutureScheduledOrder(order, now)) return 'go-to-detail';
  if (order.paymentStatus === 'PAID') return 'deliver';
  const isPrepaid = !order.convertedToPosOrderId && scannedOnlineOrderAction(order) === 'prepay';
  return isPrepaid ? 'collect-prepay' : 'go-to-detail';
}
