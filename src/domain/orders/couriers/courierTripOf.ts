import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import type { PosOrder } from '../types';
import { deliveryByOrderQuery } from './courierQueries';
import { isWithCourier } from './deliveryRules';
import type { DeliveryAssignment } from './types';

/**
 * The courier's trip with an order that a colleague has given them meanwhile. Null where nobody can tell: selling doesn't
 * wait for that.
 */
export async function courierTripOf({
  id,
  diningMode,
  locationId,
}: Pick<PosOrder, 'id' | 'diningMode' | 'locationId'>): Promise<DeliveryAssignment | null> {
  if (diningMode !== 'DELIVERY') return null;
  const trip = await lookNow(queryClient, deliveryByOrderQuery(id, locationId));
  return isWithCourier(trip) || trip?.status === 'DELIVERED' ? trip : null;
}
