import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { noteSale } from './noteSale';
import { useSentCarts } from './sentCarts';
import type { PlacedSale } from './types';

/** Before the customer pays. `base` is what the server asks for, without surcharges and tip. */
export function noteAgreedPromotions(sale: PlacedSale, base: number) {
  if (sale.isAccount) return;
  const credit = sale.redemption?.loyaltyDraft.credit ?? 0;
  const cartTotal = useActiveOrderStore.getState().grandTotal();
  noteSale(sale, 'promotionsAgreed', cartTotal.minus(credit).minus(base).toNumber());
}

/** The order keeps them while the service can't say so. Null for a cart that nobody has begun to pay. */
export function useAgreedPromotions(): number | null {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  return useSentCarts(
    ({ carts }) => carts.find((sale) => sale.cartId === cartId)?.promotions ?? null,
  );
}
