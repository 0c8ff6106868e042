/*
 * Works out what a sale must remember once the service has its order. Without an open tab, a
 * discount or a table, the order's id is enough. Otherwise the order is taken from the answer, or
 * fetched, and compared with what was sent, which tells whether the sale joined an existing
 * account and how its discount has to be sent.
 */
import type { PosOrder } from '@/domain/orders/types';
import { isMostOfBill } from '../../cart/largeDiscount';
import { unitsOf } from '../../cart/linesLeft';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import type { SendRequest } from '../../requests/serverRecords';
import { wasThereBefore } from '../../requests/wasThereBefore';
import { tellNewPrices } from '../fitting/tellNewPrices';
import { tellOfNewAccount } from '../fitting/tellOfNewAccount';
import type { QueuedSale } from '../storage/queuedSale';
import { isUnpaidOrder, withDiscountAsSum } from '../why-it-waits/unpaidOrder';

type Placed = {
  orderId: string;
  /** Missing where it got lost. */
  answer: unknown;
};

/** A sale whose order the service has, be it one of its own or the account that others have opened at its table. */
export async function asPlaced(
  request: SendRequest,
  sale: QueuedSale,
  { orderId, answer }: Placed,
): Promise<Partial<QueuedSale>> {
  const { id, order, adjustments, shown, branchId } = sale;
  const hasDiscount = adjustments.some(({ type }) => type === 'DISCOUNT');
  const isOpenTab = isUnpaidOrder(sale);
  if (!isOpenTab && !hasDiscount && !order?.tableId) return { orderId };
  // A failed look leaves null and stops nothing: the order is placed already, and its id must
  // still reach the queue.
  const placed = (answer ??
    (await request(`pos-orders/${orderId}`, 'GET').catch(() => null))) as PosOrder | null;
  if (isOpenTab && placed) tellNewPrices(sale, placed);
  const sent = { id: order?.offlineId ?? id, isToJoin: order?.joinExisting === true };
  const isJoined = wasThereBefore(placed ?? {}, sent) || undefined;
  // On a joined account a percentage would also count the dishes of others, so the discount
  // becomes a sum.
  const isSum = isJoined || (isOpenTab && adjustments.some(isMostOfBill));
  // Prices may have changed. What a colleague has added since isn't meant.
  const units = unitsOf(order?.items ?? []);
  const isAlone = placed?.items && !isJoined && !hasOthersDishes(placed, { units });
  const booked = isAlone ? placed.subtotal : undefined;
  if (isOpenTab && sent.isToJoin && !isJoined) {
    const { tableId, locationId = branchId } = order ?? {};
    const account = { orderId, tableId, tableLabel: shown?.table, locationId };
    await tellOfNewAccount(request, account).catch(() => undefined);
  }
  // What had been taken off before is kept, as adjustOrder compares with it to see whether this
  // discount has arrived.
  return {
    orderId,
    isJoined,
    ...(hasDiscount && {
      adjustments: isSum ? withDiscountAsSum(sale, booked) : adjustments,
      takenOff: Number(placed?.discountTotal ?? 0),
    }),
  };
}
