import { isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { isOfBusiness } from '../sale-record/currentSale';
import { keepSale, noteSale } from '../sale-record/noteSale';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress } from '../sale-record/types';

/** The sale of something in the cart whose payment was sent and never answered, as when the app was closed. */
export function unheardCharge(): SaleProgress | null {
  const { items, tenantId } = useActiveOrderStore.getState();
  const inCart = new Set(items.map(({ localId }) => localId));
  const isUnheard = (sale: SaleProgress) =>
    sale.payment !== null &&
    sale.paymentOfflineId !== null &&
    isOfBusiness(tenantId, sale) &&
    sale.lines.some(({ localId }) => inCart.has(localId));
  return useSentCarts.getState().carts.find(isUnheard) ?? null;
}

/**
 * Looks whether the money has arrived after all. Then the cashier is told, and the next press only ends the
 * sale. A cart that has changed since is settled when it is charged. `isBusy`: a charge finds out by itself.
 */
export async function lookForCharge(sale: SaleProgress, isBusy: () => boolean) {
  if (!sale.orderId) return;
  const order = await fetchOrderById(sale.orderId).catch(() => null);
  const { committedOfflineId } = useActiveOrderStore.getState();
  if (!order || !isPaid(order) || isBusy() || committedOfflineId !== sale.cartId) return;
  noteSale(sale, 'paymentsRead', order);
  noteSale(sale, 'cashierToldPaid');
  keepSale(sale);
}
