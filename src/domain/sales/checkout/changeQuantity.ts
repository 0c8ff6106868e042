import { useActiveOrderStore } from '../cart/activeOrderStore';
import { giveUpSale } from './giveUpSale';

/** 0 takes the line out. Without its last one the cart is as empty as any other. */
export function changeQuantity(localId: string, quantity: number) {
  const cart = useActiveOrderStore.getState();
  cart.updateQuantity(localId, quantity);
  if (useActiveOrderStore.getState().items.length === 0) void giveUpSale(cart);
}
