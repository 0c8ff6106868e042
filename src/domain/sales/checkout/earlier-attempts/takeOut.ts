import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { takeFromCart } from '../../cart/takeFromCart';
import type { SaleProgress } from '../sale-record/types';

/** What was sold before leaves the cart. Answers what the cashier has to know of its order, and of the rest. */
export function takeOut(
  { lines, hasDiscount }: SaleProgress,
  { deliveryAddress }: Pick<PosOrder, 'deliveryAddress'> = {},
): string {
  const { discount } = useActiveOrderStore.getState();
  takeFromCart(lines);
  const isEmpty = useActiveOrderStore.getState().items.length === 0;
  const rest = [
    deliveryAddress && ` Se entrega en ${deliveryAddress}.`,
    discount && !hasDiscount && ' Quedó sin el descuento.',
    !isEmpty && ' En el carrito queda solo lo demás.',
  ];
  return rest.filter(Boolean).join('');
}
