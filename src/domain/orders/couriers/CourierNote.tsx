import { useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useOrder } from '@/domain/orders/orderQueries';
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { PosOrder } from '../types';
import { canDispatchDelivery } from './canDispatchDelivery';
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

type CourierCollectsNoteProps = { order: Partial<Pick<PosOrder, 'id' | 'diningMode' | 'status'>> };

/** For whoever is about to charge it, or its customer pays once more at the door, or gets nothing. */
export function CourierCollectsNote({ order }: CourierCollectsNoteProps) {
  const courier = useCourierOf(order);
  const mayClose = useClosesWithoutCourier(order);
  if (!courier && !mayClose) return null;
  return (
    <Text style={{ color: colors.warning, textAlign: 'center' }}>
      {courier
        ? `Lo tiene ${courier}: si lo cobrás acá, avisale que no lo cobre.`
        : 'Al cobrarlo puede cerrarse, y después no se le puede asignar un repartidor.'}
    </Text>
  );
}

/** Whether its payment may close a delivery that nobody has taken yet. */
function useClosesWithoutCourier({ id, diningMode, status }: CourierCollectsNoteProps['order']) {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const isDelivery = canDispatchDelivery(status ?? '', diningMode);
  const { data: delivery } = useQuery(deliveryByOrderQuery(isDelivery ? id : null));
  const mode = settings && (settings.posOrderCompletionMode ?? 'AUTO_ON_PAYMENT');
  const isAwaited =
    delivery === null || ['PENDING', 'FAILED', 'CANCELLED'].includes(delivery?.status ?? '');
  return isDelivery && isAwaited && mode === 'AUTO_ON_PAYMENT';
}
