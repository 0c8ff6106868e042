import { useShallow } from 'zustand/react/shallow';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { noteSale } from './noteSale';
import { useSentCarts } from './sentCarts';
import { NOTHING_SENT, type PlacedSale, type SaleProgress } from './types';

/** Before the customer pays. `base` is what the server asks for, without surcharges and tip. */
export function noteAgreedPromotions(sale: PlacedSale, base: number) {
  if (sale.isAccount) return;
  noteSale(sale, 'promotionsAgreed', withoutPoints(sale).minus(base).toNumber());
}

/** What the cart comes to with these promotions, paid or not. Null while nobody has begun to pay. */
export const agreedTotal = (sale: SaleProgress): number | null =>
  sale.promotions === null ? null : withoutPoints(sale).minus(sale.promotions).toNumber();

/** What the cart comes to as far as this device can tell: with no other promotions than its order has. */
export const totalWithoutService = (sale: SaleProgress): number =>
  agreedTotal(sale) ?? withoutPoints(sale).toNumber();

const withoutPoints = ({ redemption }: SaleProgress) =>
  useActiveOrderStore
    .getState()
    .grandTotal()
    .minus(redemption?.loyaltyDraft.credit ?? 0);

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
