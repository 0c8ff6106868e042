import type { QueryClient } from '@tanstack/react-query';
import { readInTime } from '@/core/cache/readInTime';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { showDialog } from '@/ui';
import { courierKeys } from './courierKeys';
import { deliveryByOrderQuery } from './courierQueries';
import { canCancelDeliveryAssignment, isWithCourier } from './deliveryRules';
import { DeliveryTakenError } from './deliveryTakenError';
import { showDeliveryFailure } from './showDeliveryFailure';

/**
 * Answers whether an order may be offered or given to a courier: each trip is paid for, and no live event tells that
 * somebody else has it, or that it was made. Says why not.
 */
export async function maySendCourier(client: QueryClient, posOrderId: string): Promise<boolean> {
  let trip: Awaited<ReturnType<typeof readTrip>>;
  try {
    trip = await readTrip(client, posOrderId);
  } catch (error) {
    addToast(errorToast(error, 'No pudimos ver si un repartidor ya lo tiene'));
    return false;
  }
  if (trip?.status === 'DELIVERED') return askForAnotherTrip(trip.courierName);
  if (!isWithCourier(trip)) return true;
  refresh(client, courierKeys.list());
  const isOut = !canCancelDeliveryAssignment(trip.status);
  showDeliveryFailure(new DeliveryTakenError(trip.courierName, isOut), 'No se envió');
  return false;
}

const readTrip = (client: QueryClient, posOrderId: string) =>
  readInTime(readNow(client, deliveryByOrderQuery(posOrderId)));

const askForAnotherTrip = (courierName: string | null) =>
  showDialog({
    title: `${courierName || 'Un repartidor'} ya lo entregó`,
    message: 'Si lo mandás otra vez, se paga otro viaje.',
    cancelLabel: 'Volver',
    confirmLabel: 'Enviar otra vez',
  });
