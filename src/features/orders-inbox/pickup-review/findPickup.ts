import { unlessMissing } from '@/core/errors/unlessMissing';
import {
  fetchOnlineOrderByToken,
  lookupOnlineOrderByCode,
} from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { openOrdersNumbered } from '@/domain/orders/openOrdersNumbered';
import { isPaid } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import { fetchOrderById, fetchPickupOrderByToken } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { orderIdFromQr } from '@/domain/sales/scanning/orderIdFromQr';

type Pickup = {
  order?: OnlineOrder | null;
  /** It was ordered at the till, to be picked up. */
  sale?: PosOrder | null;
  /** Somebody typed its number, and may have mistyped it. */
  isByNumber?: true;
};

/** What people read off a slip or the display, typed as "#3", "1.024" or "6ba 5f". Codes to scan are longer. */
const typedIn = (code: string) => /^[\dA-Z]{1,10}$/i.exec(code.replace(/[\s#.,-]/g, ''))?.[0];

export const isTyped = (code: string) => typedIn(code) !== undefined;

/** By the code that its customer shows, or what they read out. Null for one that the service doesn't have. */
export async function findPickup(code: string, branchId: string | null): Promise<Pickup | null> {
  const pickup = await lookUp(code, branchId);
  return pickup?.order ? { order: await withPayment(pickup.order) } : pickup;
}

/** What the till has charged is on the sale alone. */
async function withPayment(order: OnlineOrder): Promise<OnlineOrder> {
  const { convertedToPosOrderId: saleId, paymentStatus } = order;
  if (!saleId || ['PAID', 'REFUNDED'].includes(paymentStatus)) return order;
  // Without it, the order can still be opened.
  const sale = await fetchOrderById(saleId).catch(() => null);
  return sale && isPaid(sale) ? { ...order, paymentStatus: 'PAID' } : order;
}

async function lookUp(code: string, branchId: string | null): Promise<Pickup | null> {
  const typed = typedIn(code);
  // On the tickets of what was ordered at the till, not as a pickup.
  const saleId = orderIdFromQr(code);
  if (saleId) {
    const sale = await unlessMissing(fetchOrderById(saleId));
    return sale && { sale };
  }
  if (!typed) {
    const order = await unlessMissing(fetchOnlineOrderByToken(code));
    const sale = order ? null : await unlessMissing(fetchPickupOrderByToken(code));
    return order || sale ? { order, sale } : null;
  }
  const order = await unlessMissing(lookupOnlineOrderByCode(typed));
  return order ? { order } : findByNumber(typed.replace(/^0+/, ''), branchId);
}

/** The number stands on the display and on the kitchen's ticket. */
async function findByNumber(number: string, branchId: string | null): Promise<Pickup | null> {
  if (!/^\d+$/.test(number)) return null;
  const { open } = await openOrdersNumbered(number, branchId);
  const sale = open.find(({ tableId, diningMode }) => !tableId && diningMode !== 'DELIVERY');
  if (!sale) return null;
  const token = isOnlineOriginChannel(sale.channel) && sale.qrToken;
  const order = token ? await unlessMissing(fetchOnlineOrderByToken(token)) : null;
  return order ? { order } : { sale, isByNumber: true };
}
