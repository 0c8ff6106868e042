/*
 * Turns the cart, the cashier's rights and the branch's limits into the text that keeps a sale out
 * of the queue, or null where nothing does. The outer hook reads the connection once and passes it
 * on, so that both halves pick their wording from the same state. A problem of the order itself
 * outranks coupons and points, and it alone blocks saving the cart as an account. With a network
 * the texts speak of a missing answer, since a sale may end in the queue then too.
 */
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { cartSubtotal } from '../../cart/cartTotals';
import { previewDiscount } from '../../discounts/previewDiscount';
import { useIsOnline } from '../../offline-queue/sending/offlineQueue';
import {
  OFFLINE_DISCOUNT_BLOCKED,
  OFFLINE_LARGE_DISCOUNT_BLOCKED,
  OFFLINE_OPEN_PRICE_BLOCKED,
  OFFLINE_UNKNOWN_DISCOUNT_BLOCKED,
  otherPriceBlocked,
  UNANSWERED_DISCOUNT_BLOCKED,
  UNANSWERED_LARGE_DISCOUNT_BLOCKED,
  UNANSWERED_OPEN_PRICE_BLOCKED,
} from '../../payments/offlineBlockTexts';
import { useOptionProblem } from './useOptionProblem';

/** Why the cart can't be charged without network, in one payment or several. */
export function useOfflineBlockedReason(couponCode: string, loyaltyCredit: number) {
  const isOnline = useIsOnline();
  const orderProblem = useOrderProblem(isOnline);
  const hasBenefits = loyaltyCredit > 0 || couponCode.trim() !== '';
  const benefitProblem = isOnline ? UNANSWERED_DISCOUNT_BLOCKED : OFFLINE_DISCOUNT_BLOCKED;
  return {
    offlineBlockedReason: orderProblem ?? (hasBenefits ? benefitProblem : null),
    /** Why the cart can't be saved without network, where coupons and points hold nobody up. */
    offlineTabBlockedReason: orderProblem,
  };
}

/** What would keep its order in the queue, because the server refuses it or wants an approval. */
function useOrderProblem(isOnline: boolean): string | null {
  // React wants the same hooks in the same order on every render, so everything is read up here,
  // before the first early return.
  const discount = useActiveOrderStore((cart) => cart.discount);
  const items = useActiveOrderStore((cart) => cart.items);
  const settings = useBranchSettings(useCurrentBranchId()).data;
  const mayDiscountLargely = useCan('POS_APPLY_LARGE_DISCOUNT');
  const maySetPrices = useCan('POS_OVERRIDE_PRICE');
  const optionProblem = useOptionProblem();

  // From here on the first problem found wins.
  const fromElsewhere = items.find(({ pricedIn }) => pricedIn);
  if (fromElsewhere) return otherPriceBlocked(fromElsewhere.name, isOnline);
  if (optionProblem) return optionProblem;
  if (!maySetPrices && items.some(({ isOpenPrice }) => isOpenPrice)) {
    return isOnline ? UNANSWERED_OPEN_PRICE_BLOCKED : OFFLINE_OPEN_PRICE_BLOCKED;
  }
  if (!discount || mayDiscountLargely) return null;
  // Without the settings nobody knows which discount is large, so even a small one is refused,
  // except to those whose permission has already let them through above.
  if (!settings) return OFFLINE_UNKNOWN_DISCOUNT_BLOCKED;
  const base = cartSubtotal(items).toNumber();
  const { isLarge } = previewDiscount(discount.mode, String(discount.value), base, settings);
  if (!isLarge) return null;
  return isOnline ? UNANSWERED_LARGE_DISCOUNT_BLOCKED : OFFLINE_LARGE_DISCOUNT_BLOCKED;
}
