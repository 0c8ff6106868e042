import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { mayPassLater } from '@/core/errors/failedWrite';
import { leaveOutDiscount } from '../given-up/joinedAccount';
import type { SaleProgress } from '../sale-record/types';
import { discountOrder, type ToLower } from './orderBenefits';
import type { Sold } from './types';

/** Where it is refused for good, the cart is saved all the same: the account has its dishes. */
export const discountOnAccount = (sale: SaleProgress, sold: Sold, order: ToLower) =>
  discountOrder(sale, sold, order).catch((error) => {
    if (mayPassLater(error) || isApprovalRequiredError(error)) throw error;
    leaveOutDiscount(sale, sold.cart);
  });
