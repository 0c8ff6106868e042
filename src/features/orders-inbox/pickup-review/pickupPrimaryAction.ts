import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isClosed } from '@/domain/orders/orderActions';
import { scannedOnlineOrderAction } from '@/domain/sales/scanning/scannedOrderAction';

export type PickupAction = 'deliver' | 'collect-prepay' | 'go-to-detail';

type Sold = Pick<OnlineOrder, 'status' | 'posOrderStatus'>;

/** Or closed at the till, which leaves nothing to hand over either. */
export const isHandedOver = ({ status, posOrderStatus }: Sold) =>
  status !== 'CANCELLED' &&
  [status, posOrderStatus].some((one) => one === 'DELIVERED' || one === 'COMPLETED');

/** What to do for a customer who has come to collect an order. */
export function pickupPrimaryAction(order: OnlineOrder, now?: number): PickupAction {
  const isOver =
    isHandedOver(order) || order.status === 'CANCELLED' || isClosed(order.posOrderStatus);
  if (isOver || isFutureScheduledOrder(order, now)) return 'go-to-detail';
  if (order.paymentStatus === 'PAID') return 'deliver';
  const isPrepaid = !order.convertedToPosOrderId && scannedOnlineOrderAction(order) === 'prepay';
  return isPrepaid ? 'collect-prepay' : 'go-to-detail';
}
