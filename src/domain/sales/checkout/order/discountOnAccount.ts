import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { mayPassLater } from '@/core/errors/failedWrite';
import { leaveOutDiscount } from '../given-up/joinedAccount';
import type { SaleProgress } from '../sale-record/types';
import { discountOrder, type ToLower } from './orderBenefits';
import type { Sold } from './types';

/** Only for `joinsOpenOrders`. Refused for good, it keeps no cart from being saved: the account has its dishes. */
export const discountOnAccount = (sale: SaleProgress, sold: Sold, order: ToLower) =>
  discountOrder(sale, sold, order).catch((error) => {
    if (mayPassLater(error) || isApprovalRequiredError(error)) throw error;
    leaveOutDiscount(sale, sold.cart);
  });
