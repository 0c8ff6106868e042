import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { giveUpSale } from './giveUpSale';

/** 0 takes the line out. With its last line the cart gives up its sale, as when it is emptied. */
export function changeQuantity(localId: string, quantity: number) {
  const cart = useActiveOrderStore.getState();
  cart.updateQuantity(localId, quantity);
  if (useActiveOrderStore.getState().items.length === 0) void giveUpSale(cart);
}
