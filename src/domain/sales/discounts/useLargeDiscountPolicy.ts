import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { LargeDiscountPolicy } from '../cart/largeDiscount';

/** Nothing while the settings are on their way. */
export const useLargeDiscountPolicy = (): LargeDiscountPolicy | undefined =>
  useBranchSettings(useCurrentBranchId()).data;
