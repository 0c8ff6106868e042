import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { showDialog } from '@/ui';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { salesOfCart } from '../sale-record/currentSale';
import { useSentCarts } from '../sale-record/sentCarts';

/**
 * The app may have been closed before it heard that an order was saved. Emptying the cart for the next products would
 * cancel that very order, and the kitchen may have no paper of it. Answers whether people go on to that cart, and null
 * where it holds something else.
 */
export async function finishSavingFirst(order: PosOrder | undefined): Promise<boolean | null> {
  const sales = salesOfCart(useActiveOrderStore.getState(), useSentCarts.getState());
  const isSame = sales.some(
    ({ cartId, orderId, standing }) =>
      standing !== 'unsent' && order && (orderId === order.id || cartId === order.offlineId),
  );
  if (!order || !isSame) return null;
  return showDialog({
    title: `La orden ${orderLabel(order)} no terminó de guardarse`,
    message:
      'Sus productos siguen en el carrito. Guardala desde ahí para que llegue a la cocina: no se duplica.',
    confirmLabel: 'Ir al carrito',
    cancelLabel: 'Volver',
  });
}
