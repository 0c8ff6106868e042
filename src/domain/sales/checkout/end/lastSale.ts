import { httpStatusOf } from '@/core/errors/httpStatus';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import { isFinalStatus } from '@/domain/orders/orderStatus';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { bookedAgainAs } from '../../offline-queue/fitting/soldAgain';
import { isInQueue } from '../../offline-queue/storage/isInQueue';
import { send } from '../../requests/send';
import { findOrderId } from '../../requests/serverRecords';
import type { SoldOffline } from './printedCart';

/** The sale that was made last: its order, or what was sold without a network. */
export type LastSale = { orderId: string } | SoldOffline;

/** Null while it waits on the device. */
export async function orderOfSale(sale: LastSale): Promise<string | null> {
  if ('orderId' in sale) return sale.orderId;
  const { id, offlineId } = sale.order;
  if (offlineId && (await isInQueue(offlineId))) return null;
  const ownId = id === OFFLINE_ORDER_ID ? await findOrderId(send, { id: offlineId ?? '' }) : id;
  return (offlineId && (await orderInstead(ownId, offlineId))) || ownId;
}

/** Where its own order took no money any more, people have booked the sale in another one. */
async function orderInstead(ownId: string, offlineId: string): Promise<string | null> {
  const own = await fetchOrderById(ownId).catch(() => null);
  const till = useSessionStore.getState().activeSession;
  if (!till || !isFinalStatus(own?.status)) return null;
  const wanted = { id: bookedAgainAs(offlineId), tillIds: [till.id] };
  return findOrderId(send, wanted).catch((error) => {
    if (httpStatusOf(error) !== 404) throw error;
    return null;
  });
}
