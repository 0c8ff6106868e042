import { useCan } from '@/core/permissions/grants';
import { canDispatchDelivery } from '@/domain/orders/couriers/canDispatchDelivery';
import { useFollowedDelivery } from '@/domain/orders/couriers/courierQueries';
import { isDeliveryAssignmentActive } from '@/domain/orders/couriers/deliveryRules';
import type { OnlineOrder } from '@/domain/orders/online/types';

/** The delivery of an accepted order, for those who hand deliveries out. */
export function useOrderCourier(order: OnlineOrder) {
  const { convertedToPosOrderId: saleId, diningMode, posOrderStatus } = order;
  const mayAssign = useCan('DELIVERY_ASSIGN');
  const { data: delivery = null, isSuccess: isKnown } = useFollowedDelivery(
    diningMode === 'DELIVERY' && mayAssign ? saleId : null,
  );
  return {
    delivery,
    isKnown,
    needsCourier:
      isKnown &&
      canDispatchDelivery(posOrderStatus ?? '', diningMode) &&
      !isDeliveryAssignmentActive(delivery?.status),
  };
}
