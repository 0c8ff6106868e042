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
import { earlyPickupAdvice } from './earlyPickupAdvice';

/** A courier may have taken or delivered it a moment ago. */
function useTripOf({ id, diningMode }: Partial<Pick<PosOrder, 'id' | 'diningMode'>> = {}) {
  const { data: trip } = useQuery({
    ...deliveryByOrderQuery(diningMode === 'DELIVERY' ? id : null),
    staleTime: 0,
  });
  if (!trip?.courierId) return null;
  const { courierName, status } = trip;
  return { courierName, status, isOut: isDeliveryAssignmentActive(status) };
}

type CourierNoteProps = { orderId: string; advice?: string };

const CALL_OFF =
  'Avisale que no lo entregue ni lo cobre. Si ya lo entregó, dejá la orden como está.';

/** For whoever is about to call off an order that is out already, or was delivered: nothing else tells them. */
export function CourierNote({ orderId, advice }: CourierNoteProps) {
  const { data: order } = useOrder(orderId);
  const trip = useTripOf(order);
  if (trip?.isOut) {
    const title = `Lo tiene ${trip.courierName || 'un repartidor'}`;
    return <Callout variant="warning" title={title} description={advice ?? CALL_OFF} />;
  }
  // The service may leave the order as it was before the trip, and let anybody cancel it.
  if (trip?.status !== 'DELIVERED' || advice) return null;
  return (
    <Callout
      variant="warning"
      title={`${trip.courierName || 'Un repartidor'} ya lo entregó`}
      description="Dejá la orden como está. Si falta el pago, preguntale si lo tiene."
    />
  );
}

type CourierCollectsNoteProps = { order: Partial<Pick<PosOrder, 'id' | 'diningMode' | 'status'>> };

/** For whoever is about to charge it, or its customer pays once more at the door, or gets nothing. */
export function CourierCollectsNote({ order }: CourierCollectsNoteProps) {
  const trip = useTripOf(order);
  const { mayClose, isAwaited } = useClosing(order);
  if (!trip?.isOut && !(mayClose && isAwaited)) return null;
  return (
    <Text style={{ color: colors.warning, textAlign: 'center' }}>
      {trip?.isOut
        ? `Lo tiene ${trip.courierName || 'un repartidor'}: si lo cobrás acá, avisale que no lo cobre${mayClose ? NEEDS_ADDRESS : ''}.${earlyPickupAdvice(trip.status)}`
        : 'Al cobrarlo puede cerrarse, y después no se le puede asignar un repartidor.'}
    </Text>
  );
}

/** What is closed leaves the courier's list. */
const NEEDS_ADDRESS = ' y que anote la dirección';

/** Whether its payment may close a delivery, and nobody has taken it yet. */
function useClosing({ id, diningMode, status }: CourierCollectsNoteProps['order']) {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const isDelivery = canDispatchDelivery(status ?? '', diningMode);
  const { data: delivery } = useQuery(deliveryByOrderQuery(isDelivery ? id : null));
  const mode = settings && (settings.posOrderCompletionMode ?? 'AUTO_ON_PAYMENT');
  return {
    mayClose: isDelivery && mode === 'AUTO_ON_PAYMENT',
    isAwaited:
      delivery === null || ['PENDING', 'FAILED', 'CANCELLED'].includes(delivery?.status ?? ''),
  };
}
