import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { salesOfCart } from '../sale-record/currentSale';
import { useSentCarts } from '../sale-record/sentCarts';

/**
 * Adds to a question what emptying the cart does beside it: an order that was sent, and that nobody has come to charge,
 * is cancelled, too, and its guests may wait for it.
 */
export function cancelledWithCart(question: string): string {
  const cart = useActiveOrderStore.getState();
  const mayBeSaved = salesOfCart(cart, useSentCarts.getState()).some(
    ({ standing, hasExtras }) => standing === 'sent' && !hasExtras,
  );
  if (!mayBeSaved) return question;
  const { tableLabel } = cart.place;
  const owner = tableLabel ? ` de la mesa ${tableLabel}` : '';
  const unless = tableLabel ? '' : ', salvo que ya la tenga un repartidor';
  return `${question} La orden${owner} puede estar guardada, y al vaciar el carrito se anula${unless}.`;
}
