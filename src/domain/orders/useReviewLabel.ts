import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isAlreadyServed } from './alreadyServed';
import type { PosOrder } from './types';
import { waitsForReview } from './waitsForReview';

/** Takes the place of the order's state where nobody has sent it on to the kitchen yet; else null. */
export function useReviewLabel(
  order: (Pick<PosOrder, 'status' | 'locationId'> & Partial<PosOrder>) | null | undefined,
) {
  const branchId = order?.status === 'PENDING' ? order.locationId : null;
  const { data: settings } = useBranchSettings(branchId);
  return order && !isAlreadyServed(order) && waitsForReview(order, settings)
    ? 'Espera revisión'
    : null;
}
