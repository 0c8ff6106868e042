import { runMutation } from '@/core/writes/runMutation';
import { isClosed } from '@/domain/orders/orderActions';
import { transitionMutation } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ActiveOrder } from '../cart/types';
import { useSentCarts } from './sentCarts';

/**
 * Somebody has emptied a cart whose order nobody will pay, such as one that came to more than the
 * customer was told. Neither the kitchen nor the stock may wait for it.
 */
export async function giveUpSale({ committedOfflineId }: Pick<ActiveOrder, 'committedOfflineId'>) {
  const { carts } = useSentCarts.getState();
  const sale = carts.find(({ cartId }) => cartId === committedOfflineId);
  // Once a payment was sent, only people can tell what became of it.
  if (!sale?.orderId || sale.paymentOfflineId) return;
  const id = sale.orderId;
  try {
    const { status, items, amountPaid } = await fetchOrderById(id);
    const isUntouched = Number(amountPaid ?? 0) === 0 && items.length === sale.lines.length;
    if (isClosed(status) || !isUntouched) return;
    const reason = 'Se vació el carrito antes de pagar';
    await runMutation(transitionMutation, { id, action: 'cancel', reason });
  } catch {
    // It stays among the open orders.
  }
}
