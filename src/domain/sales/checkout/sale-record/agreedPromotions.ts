import { useShallow } from 'zustand/react/shallow';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { noteSale } from './noteSale';
import { useSentCarts } from './sentCarts';
import { NOTHING_SENT, type PlacedSale } from './types';

/** Before the customer pays. `base` is what the server asks for, without surcharges and tip. */
export function noteAgreedPromotions(sale: PlacedSale, base: number) {
  if (sale.isAccount) return;
  const credit = sale.redemption?.loyaltyDraft.credit ?? 0;
  const cartTotal = useActiveOrderStore.getState().grandTotal();
  noteSale(sale, 'promotionsAgreed', cartTotal.minus(credit).minus(base).toNumber());
}

/** The order keeps them, whatever the service says of the cart by then. None while nobody has begun to pay. */
export function useAgreedPromotions(couponCode: string) {
  const code = couponCode.trim();
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  return useSentCarts(
    useShallow(({ carts }) => {
      const { promotions, coupon } = carts.find((sale) => sale.cartId === cartId) ?? NOTHING_SENT;
      return {
        promotions,
        hasCoupon: code !== '' && coupon === code,
        /** What the cart was sent as before it changed gives it back when this one is charged. */
        isCouponHeld: code !== '' && carts.some((sale) => sale.coupon === code),
      };
    }),
  );
}
