import type { BranchSettings } from '@/domain/branches/types';
import type { PosOrder } from './types';

/** Where a branch reviews its orders first, the kitchen hears of one when somebody sends it on. */
export const waitsForReview = (
  { status }: { status: PosOrder['status'] | null | undefined },
  settings: BranchSettings | null | undefined,
): boolean => status === 'PENDING' && settings?.requiresReviewBeforeFulfillment === true;
