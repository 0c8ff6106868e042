import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import type { PosOrder } from '../types';
import { deliveryByOrderQuery } from './courierQueries';
import { isWithCourier } from './deliveryRules';

/** Whether a colleague has sent it on its way meanwhile. No, where nobody can tell: selling doesn't wait for that. */
export async function isWithItsCourier({
  id,
  diningMode,
  locationId,
}: Pick<PosOrder, 'id' | 'diningMode' | 'locationId'>): Promise<boolean> {
  if (diningMode !== 'DELIVERY') return false;
  const trip = await lookNow(queryClient, deliveryByOrderQuery(id, locationId));
  return isWithCourier(trip) || trip?.status === 'DELIVERED';
}
