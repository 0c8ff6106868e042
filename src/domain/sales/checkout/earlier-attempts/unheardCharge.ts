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
 * Whether its money has arrived after all. Then the cashier knows, and the next press only ends the sale; a
 * cart that has changed since is settled by that press. `isBusy`: a charge finds out by itself.
 */
export async function hasArrived(sale: SaleProgress, isBusy: () => boolean): Promise<boolean> {
  if (!sale.orderId) return false;
  const order = await fetchOrderById(sale.orderId).catch(() => null);
  if (!order || !isPaid(order) || isBusy()) return false;
  if (useActiveOrderStore.getState().committedOfflineId === sale.cartId) {
    noteSale(sale, 'paymentsRead', order);
    noteSale(sale, 'cashierToldPaid');
    keepSale(sale);
  }
  return true;
}
