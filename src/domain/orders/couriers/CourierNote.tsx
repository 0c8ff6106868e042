import { useQuery } from '@tanstack/react-query';
import { useOrder } from '@/domain/orders/orderQueries';
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { PosOrder } from '../types';
import { deliveryByOrderQuery } from './courierQueries';
import { isDeliveryAssignmentActive } from './deliveryRules';

/** Who is out with an order: a courier may have taken it a moment ago. */
function useCourierOf({ id, diningMode }: Partial<Pick<PosOrder, 'id' | 'diningMode'>> = {}) {
  const { data: delivery } = useQuery({
    ...deliveryByOrderQuery(diningMode === 'DELIVERY' ? id : null),
    staleTime: 0,
  });
  if (!delivery?.courierId || !isDeliveryAssignmentActive(delivery.status)) return null;
  return delivery.courierName || 'un repartidor';
}

type CourierNoteProps = { orderId: string; advice?: string };

const CALL_OFF =
  'Avisale que no lo entregue ni lo cobre. Si ya lo entregó, dejá la orden como está.';

/** For whoever is about to call off an order that is out already: nothing else tells the courier. */
export function CourierNote({ orderId, advice = CALL_OFF }: CourierNoteProps) {
  const { data: order } = useOrder(orderId);
  const courier = useCourierOf(order);
  if (!courier) return null;
  return <Callout variant="warning" title={`Lo tiene ${courier}`} description={advice} />;
}

type CourierCollectsNoteProps = { order: Partial<Pick<PosOrder, 'id' | 'diningMode'>> };

/** For whoever is about to charge it, or its customer pays once more at the door. */
export function CourierCollectsNote({ order }: CourierCollectsNoteProps) {
  const courier = useCourierOf(order);
  if (!courier) return null;
  return (
    <Text style={{ color: colors.warning, textAlign: 'center' }}>
      {`Lo tiene ${courier}: si lo cobrás acá, avisale que no lo cobre.`}
    </Text>
  );
}
