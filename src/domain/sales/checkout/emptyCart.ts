import { addToast } from '@/core/notices/addToast';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { giveUpSale } from './giveUpSale';

/** Whoever takes it back after starting anew can get the new lines back in turn. */
export function emptyCart() {
  const cart = useActiveOrderStore.getState();
  if (cart.items.length === 0) return;
  const before = cart.snapshotCart();
  cart.clearOrder();
  void giveUpSale(cart);
  addToast({
    title: 'Carrito vaciado',
    action: {
      label: 'Deshacer',
      onPress() {
        emptyCart();
        cart.restoreCart(before);
      },
    },
  });
}
