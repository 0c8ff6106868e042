import { addToast } from '@/core/notices/addToast';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { giveUpSale } from './giveUpSale';

/** Its notice brings the cart back. What was added meanwhile is emptied then, with a notice, too. */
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
