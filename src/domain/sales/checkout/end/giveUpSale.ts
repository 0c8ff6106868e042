import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { transitionMutation } from '@/domain/orders/orderQueries';
import type { ActiveOrder } from '../../cart/types';
import { fetchSettled } from '../payment/settleGiftCard';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress } from '../sale-record/types';

/**
 * Cancels the unpaid order of a cart that was emptied, so that neither the kitchen nor the stock waits for
 * it. If some of it is paid, the cashier is told to give that back.
 */
export async function giveUpSale({ items }: Pick<ActiveOrder, 'items'>) {
  const { carts } = useSentCarts.getState();
  const isOfCart = ({ lines }: SaleProgress) =>
    lines.some(({ localId }) => items.some((line) => line.localId === localId));
  await Promise.all(carts.filter(isOfCart).map(giveUp));
}

async function giveUp(sale: SaleProgress) {
  const { orderId: id, giftCard, isPartPaid, paymentOfflineId } = sale;
  if (!id) return;
  try {
    const order = await fetchSettled(sale, id);
    const paid = Number(order.amountPaid ?? 0);
    if (paid > 0) {
      return warn(
        `La orden ${orderLabel(order)} tiene ${formatCLP(paid)} pagados`,
        'Si el cliente no se la lleva, devolvelos ahí.',
      );
    }
    // Once another payment was sent, only people can tell what became of it.
    const isUnheard = paymentOfflineId !== null && !giftCard;
    if (isUnheard || isClosed(order.status) || order.items.length !== sale.lines.length) return;
    const reason = 'Se vació el carrito antes de pagar';
    await runMutation(transitionMutation, { id, action: 'cancel', reason });
  } catch {
    // The order stays among the open ones, where people can cancel it.
    if (!giftCard && !isPartPaid) return;
    warn('La venta que vaciaste puede estar pagada', 'Buscala en Pedidos cuando haya conexión.');
  }
}

const warn = (title: string, description: string) =>
  void addToast({ title, description, color: 'warning', timeout: 0 });
