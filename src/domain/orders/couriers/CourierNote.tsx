import { useQuery } from '@tanstack/react-query';
import { useOrder } from '@/domain/orders/orderQueries';
import { Callout } from '@/ui';
import { deliveryByOrderQuery } from './courierQueries';
import { isDeliveryAssignmentActive } from './deliveryRules';

type CourierNoteProps = { orderId: string };

/** For whoever is about to cancel an order that is out already: nothing else tells the courier. */
export function CourierNote({ orderId }: CourierNoteProps) {
  const { data: order } = useOrder(orderId);
  const { data: delivery } = useQuery({
    ...deliveryByOrderQuery(order?.diningMode === 'DELIVERY' ? orderId : null),
    // A courier may have taken it a moment ago.
    staleTime: 0,
  });
  if (!delivery?.courierId || !isDeliveryAssignmentActive(delivery.status)) return null;
  return (
    <Callout
      variant="warning"
      title={`Lo tiene ${delivery.courierName || 'un repartidor'}`}
      description="Avisale que no lo entregue ni lo cobre. Si ya lo entregó, dejá la orden como está."
    />
  );
}
