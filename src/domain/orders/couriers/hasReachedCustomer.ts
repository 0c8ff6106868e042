import { showDialog } from '@/ui';
import { orderLabel } from '../orderLabels';
import type { PosOrder } from '../types';
import { isWithCourier } from './deliveryRules';
import { earlyPickupAdvice } from './earlyPickupAdvice';
import type { DeliveryAssignment } from './types';

/** Asks before a paid delivery is closed: its courier may lose the address, and its customer waits for nothing. */
export const hasReachedCustomer = (
  order: Pick<PosOrder, 'id' | 'orderNumber'>,
  trip: DeliveryAssignment | null,
): Promise<boolean> =>
  showDialog({
    title: `¿El cliente ya recibió la orden ${orderLabel(order)}?`,
    message: isWithCourier(trip)
      ? `La tiene ${trip.courierName || 'un repartidor'}. Marcada como entregada, sale de sus repartos.${earlyPickupAdvice(trip.status)}`
      : 'Es un delivery pagado que espera su reparto. Marcada como entregada, sale de la cocina y de los repartos.',
    confirmLabel: 'Ya la recibió',
    cancelLabel: 'Todavía no',
  });
