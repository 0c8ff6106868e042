import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { readInTime } from '@/core/cache/readInTime';
import { readNow } from '@/core/cache/readNow';
import { showDialog } from '@/ui';
import { isClosed, isCompletable } from '../orderActions';
import { orderQuery } from '../orderQueries';
import type { PosOrder } from '../types';
import { canDispatchDelivery } from './canDispatchDelivery';
import { deliveryByOrderQuery } from './courierQueries';
import { isWithCourier } from './deliveryRules';
import { hasReachedCustomer } from './hasReachedCustomer';
import type { DeliveryAssignment } from './types';

const NOBODY = 'Nadie tiene este pedido para llevarlo.';
const UNKNOWN = 'No pudimos ver si un repartidor tiene este pedido.';

/** After these, no courier can be given the order. */
const LAST_STEPS: readonly string[] = ['deliver', 'complete'];

type ShownOrder = Pick<
  PosOrder,
  'id' | 'orderNumber' | 'status' | 'diningMode' | 'total' | 'amountPaid'
>;

/** Answers whether an order may take a step: a delivery that hasn't reached its customer is asked about first. */
export async function mayHandOver(
  client: QueryClient,
  order: ShownOrder,
  action: string,
): Promise<boolean> {
  const { id, status, diningMode } = order;
  if (!LAST_STEPS.includes(action) || !canDispatchDelivery(status, diningMode)) return true;
  const delivery = await readInTime(readNow(client, deliveryByOrderQuery(id))).catch(
    () => undefined,
  );
  if (delivery?.status === 'DELIVERED') return true;
  if (isWithCourier(delivery)) {
    const isPaidHere = endsOnTheWay(order, delivery);
    // A colleague may just have charged it.
    const read = isPaidHere ? null : await lookNow(client, orderQuery(id));
    const isAsked = isPaidHere || (read && !isClosed(read.status) && endsOnTheWay(read, delivery));
    return !isAsked || hasReachedCustomer(order, delivery);
  }
  return showDialog({
    title: '¿Seguir sin repartidor?',
    message: `${delivery === undefined ? UNKNOWN : NOBODY} Después de este paso ya no se le puede asignar uno.`,
    cancelLabel: 'Volver',
    confirmLabel: 'Seguir igual',
  });
}

/** Whether its last step closes an order that a courier has. What is still owed stays open, and so does its trip. */
export const endsOnTheWay = (
  { total, amountPaid }: Pick<ShownOrder, 'total' | 'amountPaid'>,
  trip: Pick<DeliveryAssignment, 'courierId' | 'status'> | null | undefined,
): boolean => isWithCourier(trip) && isCompletable(total, amountPaid);
