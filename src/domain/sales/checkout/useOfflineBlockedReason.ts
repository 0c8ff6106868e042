/*
 * Tells whether the cart can be charged offline: the result is a text for the cashier, or null
 * when nothing blocks it. The checks run in order and the first that applies wins, so an overfull
 * line is named before a coupon or a large discount.
 */
import { useCan } from '@/core/permissions/grants';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { cartSubtotal } from '../cart/cartTotals';
import { previewDiscount } from '../discounts/previewDiscount';
import { useLargeDiscountPolicy } from '../discounts/useLargeDiscountPolicy';
import {
  OFFLINE_DISCOUNT_BLOCKED,
  OFFLINE_LARGE_DISCOUNT_BLOCKED,
} from '../payments/offlineBlockTexts';
import { useOverfullLine } from './useOverfullLine';

/** Why the cart can't be charged without network, in one payment or several. */
export function useOfflineBlockedReason(couponCode: string, loyaltyCredit: number): string | null {
  const discount = useActiveOrderStore((cart) => cart.discount);
  const items = useActiveOrderStore((cart) => cart.items);
  const policy = useLargeDiscountPolicy();
  const mayDiscountLargely = useCan('POS_APPLY_LARGE_DISCOUNT');
  const overfullLine = useOverfullLine();

  if (overfullLine) return `Sobran opciones en ${overfullLine}: corregilo en el carrito.`;
  if (loyaltyCredit > 0 || couponCode.trim()) return OFFLINE_DISCOUNT_BLOCKED;
  // With the permission, size doesn't matter. Otherwise the discount is judged against the cart's
  // subtotal, before anything is taken off.
  if (!discount || mayDiscountLargely) return null;
  const base = cartSubtotal(items).toNumber();
  const { isLarge } = previewDiscount(discount.mode, String(discount.value), base, policy);
  return isLarge ? OFFLINE_LARGE_DISCOUNT_BLOCKED : null;
}
