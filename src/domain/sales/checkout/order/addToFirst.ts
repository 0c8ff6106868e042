import { shallow } from 'zustand/shallow';
import { dueOf } from '@/domain/orders/orderActions';
import { buildRoundAddItems } from '@/domain/orders/orderItems';
import { isOfClosedOrder } from '@/domain/orders/orderQueries';
import { modifyOrder } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesLeft } from '../../cart/linesLeft';
import { dropRoundOf } from '../../offline-queue/kitchen/handOnTicket';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { discountAsSent, keptBenefits } from './orderBenefits';
import type { Sold } from './types';

/**
 * The kitchen has begun with what the cart was sent as before, and whoever sells may not cancel that. Where the cart has
 * only grown since, that order gets the new dishes, and is the one that is paid. Null where something else has changed.
 */
export async function addToFirst(
  sale: SaleProgress,
  { cart, benefits }: Sold,
  earlier: SaleProgress,
): Promise<PosOrder | null> {
  const { orderId } = earlier;
  const added = linesLeft(cart.items, earlier.lines);
  const hasOnlyGrown =
    added.length > 0 &&
    linesLeft(earlier.lines, cart.items).length === 0 &&
    shallow(earlier.createdWith, sale.createdWith) &&
    earlier.discount === (earlier.hasDiscount ? discountAsSent(cart) : null) &&
    keptBenefits(earlier, benefits) === null;
  if (!orderId || !hasOnlyGrown) return null;
  const addItems = buildRoundAddItems(added, sale.cartId);
  const headers = approvalHeaders(cart.overridePriceApprovalToken);
  try {
    const order = await modifyOrder(orderId, { addItems }, headers);
    await dropRoundOf(dishesOfCart(cart, added, sale.cartId), orderId);
    noteSale(sale, 'addedToFirst', earlier, dueOf(order));
    return order;
  } catch (error) {
    if (isOfClosedOrder(error)) return null;
    throw error;
  }
}
