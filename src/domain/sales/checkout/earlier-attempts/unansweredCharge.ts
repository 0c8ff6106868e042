import { isClosed, isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { handOnOrder } from '../../offline-queue/kitchen/handOnTicket';
import { noteUnheardPayment, unheardFrom } from '../../payments/unheardPayments';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import { fetchSettled } from '../payment/settleGiftCard';
import { salesOfCart } from '../sale-record/currentSale';
import { keepSale, noteSale } from '../sale-record/noteSale';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress } from '../sale-record/types';

/** Whether everything was paid at once, and nobody has answered, as when the app was closed. */
export const isUnanswered = ({ payment, paymentOfflineId, isToldPaid }: SaleProgress) =>
  payment !== null && paymentOfflineId !== null && !isToldPaid;

/** The sale of something in the cart whose payment was sent and never answered. */
export const unansweredCharge = (): SaleProgress | null =>
  salesOfCart(useActiveOrderStore.getState(), useSentCarts.getState()).find(isUnanswered) ?? null;

/**
 * Whether its money has arrived after all. Then the cashier knows, and the next press only ends the sale; a
 * cart that has changed since is settled by that press. `isBusy`: a charge finds out by itself.
 */
export async function noteIfPaid(sale: SaleProgress, isBusy: () => boolean): Promise<boolean> {
  if (!sale.orderId) return false;
  const { giftCard } = sale;
  const order = await fetchSettled(sale, sale.orderId).catch(() => null);
  if (!order || isBusy()) return false;
  if (!isPaid(order)) {
    // Its order was cancelled: what a card had given for it goes back to the customer, who has yet to pay.
    if (giftCard && !sale.giftCard && isClosed(order.status)) {
      noteSale(sale, 'paymentRefused');
      keepSale(sale);
    }
    return false;
  }
  if (useActiveOrderStore.getState().committedOfflineId === sale.cartId) {
    const isOwn = await isPaidByItself(sale, order.id);
    noteSale(sale, 'paymentsRead', order);
    noteSale(sale, isOwn ? 'cashierToldOfPayment' : 'cashierToldPaid');
    keepSale(sale);
  }
  return true;
}

/** A colleague may have charged its order. */
async function isPaidByItself({ payment }: SaleProgress, orderId: string): Promise<boolean> {
  if (!payment) return false;
  const found = await findPayment(send, orderPath(orderId, 'payments'), payment).catch(() => null);
  return Boolean(found?.isCertain && found.isSettled);
}

/** After a restart, the kitchen doesn't wait until somebody comes back to a cart that was paid. */
export async function handOnUnheard(): Promise<void> {
  const sale = unansweredCharge();
  const order = sale?.orderId ? await fetchOrderById(sale.orderId).catch(() => null) : null;
  if (sale && order && isPaid(order)) await handOnOrder(order, sale.cartId);
}

/**
 * For a cart that becomes an account: where its last payment has no answer, its customer may have paid, and whoever
 * charges them later has to hear of that.
 */
export function leaveUnheard(sale: SaleProgress) {
  const { orderId, isPaid, giftCard, payment, parts, paymentOfflineId, takenBy } = sale;
  if (!orderId || isPaid) return;
  const open = [payment, ...parts.map((part) => (part.isPaid ? null : part.sent))];
  const last = giftCard ?? open.find((one) => one?.offlineId === paymentOfflineId);
  if (!last) return;
  noteUnheardPayment(orderId, {
    ...unheardFrom(last, takenBy, orderId),
    ...(giftCard && { isByCard: true }),
  });
}
