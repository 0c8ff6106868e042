import { shallow } from 'zustand/shallow';
import { dueOf } from '@/domain/orders/orderActions';
import { buildRoundAddItems } from '@/domain/orders/orderItems';
import { isOfClosedOrder } from '@/domain/orders/orderQueries';
import { modifyOrder } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesLeft, linesSent } from '../../cart/linesLeft';
import { dropRoundOf } from '../../offline-queue/kitchen/handOnTicket';
import { earlierSales } from '../sale-record/currentSale';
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
  const since = sentSince(earlier, sale);
  const hasOnlyGrown =
    added.length > 0 &&
    [earlier, ...since].every(({ lines }) => linesLeft(lines, cart.items).length === 0) &&
    shallow(earlier.createdWith, sale.createdWith) &&
    earlier.discount === (earlier.hasDiscount ? discountAsSent(cart) : null) &&
    keptBenefits(earlier, benefits) === null;
  if (!orderId || !hasOnlyGrown) return null;
  let left = added;
  const addItems = [...since, sale].flatMap(({ cartId, lines }) => {
    const own = linesSent(left, linesLeft(lines, earlier.lines));
    left = linesLeft(left, own);
    return buildRoundAddItems(own, cartId);
  });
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

/**
 * What the cart was sent as between its first order and now, the latest last. What was to be added by then may have
 * arrived, and keeps its ids: by them the service takes each line once.
 */
function sentSince(first: SaleProgress, sale: SaleProgress): SaleProgress[] {
  const earlier = earlierSales(sale);
  const place = earlier.findIndex(({ cartId }) => cartId === first.cartId);
  return earlier
    .slice(0, Math.max(place, 0))
    .filter(({ orderId }) => orderId === null)
    .reverse();
}
