import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { isOver } from '../sale-record/currentSale';
import type { SaleProgress } from '../sale-record/types';
import { printCart } from './printCart';

/** A sale that ends without a network, for its papers. */
export type OfflineSale = { order: PrintedOrder; tableLabel: string | null };

export function soldOffline(sale: SaleProgress, total: number): OfflineSale {
  const cart = useActiveOrderStore.getState();
  const order = printCart(cart, total);
  // What was paid before the network went away isn't queued: the server has it.
  const id = isOver(sale) ? (sale.orderId ?? order.id) : order.id;
  return { order: { ...order, id }, tableLabel: cart.tableLabel };
}
