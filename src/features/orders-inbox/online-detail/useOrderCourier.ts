import { useCan } from '@/core/permissions/grants';
import { canDispatchDelivery } from '@/domain/orders/couriers/canDispatchDelivery';
import { useFollowedDelivery } from '@/domain/orders/couriers/courierQueries';
import { isDeliveryAssignmentActive } from '@/domain/orders/couriers/deliveryRules';
import { useMayFollowDeliveries } from '@/domain/orders/couriers/useMayFollowDeliveries';
import type { OnlineOrder } from '@/domain/orders/online/types';

/** How far the delivery of an accepted order is. */
export function useOrderCourier(order: OnlineOrder) {
  const { convertedToPosOrderId: saleId, diningMode, posOrderStatus } = order;
  const mayFollow = useMayFollowDeliveries();
  const mayAssign = useCan('DELIVERY_ASSIGN');
  const {
    data: delivery = null,
    isSuccess: isKnown,
    isError: isUnread,
  } = useFollowedDelivery(diningMode === 'DELIVERY' && mayFollow ? saleId : null);
  const hasReachedCustomer = delivery?.status === 'DELIVERED';
  return {
    delivery,
    isKnown,
    isUnread,
    /** The service may leave the order as it was before the trip. */
    hasReachedCustomer,
    /** And this person may send one. */
    needsCourier:
      mayAssign &&
      isKnown &&
      !hasReachedCustomer &&
      canDispatchDelivery(posOrderStatus ?? '', diningMode) &&
      !isDeliveryAssignmentActive(delivery?.status),
  };
}
