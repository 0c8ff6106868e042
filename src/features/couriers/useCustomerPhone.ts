import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { useOrders } from '@/domain/orders/orderQueries';

/** Whom a delivery was for. It names only the order's number, and only online orders come with a phone. */
export function useCustomerPhone({ orderNumber, deliveryAddress }: DeliveryAssignment) {
  const locationId = useCurrentBranchId();
  const seesSales = useCan('POS_VIEW_HISTORY');
  const seesOnlineOrders = useCan('ONLINE_ORDER_VIEW');
  const sales = useOrders(
    { orderNumber, open: true, locationId, limit: 100 },
    { enabled: seesSales && seesOnlineOrders && orderNumber != null },
  );
  // Numbers begin anew, and the service also finds 1 in 10.
  const sale = sales.data?.items.find(
    (order) => order.orderNumber === orderNumber && order.deliveryAddress === deliveryAddress,
  );
  const online = useOnlineOrders(
    { limit: 100, branchId: locationId },
    { enabled: sale !== undefined },
  );
  return online.data?.items.find(
    ({ convertedToPosOrderId }) => sale !== undefined && convertedToPosOrderId === sale.id,
  )?.customerPhone;
}
