/*
 * Shows the address and the courier of an order whose dining mode is DELIVERY, and nothing for the
 * others. The address comes from the sale that the order became, if there is one, and the courier
 * from useOrderCourier; courierText turns the assignment into words.
 */
import Bike from 'lucide-react-native/icons/bike';
import MapPin from 'lucide-react-native/icons/map-pin';
import { DELIVERY_ROW_STATUS_LABEL } from '@/domain/orders/couriers/deliveryRowStatusLabel';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOrder } from '@/domain/orders/orderQueries';
import { DetailCard, DetailRow, TitledGroup } from '@/ui';
import { useOrderCourier } from './useOrderCourier';

/** Where a delivery goes and who takes it there. */
export function OnlineOrderDelivery({ order }: { order: OnlineOrder }) {
  // Both hooks run before the dining mode is looked at, because hooks can't follow an early
  // return.
  const { data: sale } = useOrder(order.convertedToPosOrderId);
  const { delivery, isKnown, isUnread } = useOrderCourier(order);
  if (order.diningMode !== 'DELIVERY') return null;
  // The sale's address wins. Only null or undefined falls back to the order's; an empty one stays,
  // and is shown as "Sin dirección".
  const address = sale?.deliveryAddress ?? order.deliveryAddress;
  return (
    <TitledGroup title="Reparto">
      <DetailCard>
        <DetailRow icon={MapPin} label="Dirección" value={address || 'Sin dirección'} />
        {isKnown || isUnread ? (
          <DetailRow
            icon={Bike}
            label="Repartidor"
            value={
              isKnown || delivery ? courierText(delivery) : 'No pudimos ver si alguien lo tiene'
            }
          />
        ) : null}
      </DetailCard>
    </TitledGroup>
  );
}

/**
 * The order of the checks matters: a cancelled trip may still name its courier, and must read as
 * unassigned. A trip without a courier comes next, so that from there on there is somebody to
 * name.
 */
function courierText(delivery: DeliveryAssignment | null): string {
  if (!delivery || delivery.status === 'CANCELLED') return 'Sin asignar';
  const { status, courierId, courierName } = delivery;
  if (!courierId) return 'En la bolsa: nadie lo tomó todavía';
  const name = courierName || 'Un repartidor';
  // A status without a label is shown as it came.
  return status === 'FAILED'
    ? `${name} no pudo entregarlo`
    : `${name} · ${DELIVERY_ROW_STATUS_LABEL[status] ?? status}`;
}
