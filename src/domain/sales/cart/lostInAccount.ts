import type { ActiveOrder } from './types';

/** What a cart can't take along to an open account, which has discounts and a customer of its own. */
export function lostInAccount({
  discount,
  customerId,
}: Pick<ActiveOrder, 'discount' | 'customerId'>): string | null {
  const lost = [discount && 'el descuento', customerId && 'el cliente'].filter(Boolean);
  return lost.length > 0 ? `No se suma ${lost.join(' ni ')} de este pedido.` : null;
}
