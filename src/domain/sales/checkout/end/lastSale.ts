import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import { isInQueue } from '../../offline-queue/isInQueue';
import { send } from '../../offline-queue/send';
import { findOrderId } from '../../offline-queue/serverRecords';
import type { OfflineSale } from './printCart';

/** The sale that was made last: its order, or what was sold without a network. */
export type LastSale = { orderId: string } | OfflineSale;

/** Null while it waits on the device. */
export async function orderOfSale(sale: LastSale): Promise<string | null> {
  if ('orderId' in sale) return sale.orderId;
  const { id, offlineId } = sale.order;
  if (offlineId && (await isInQueue(offlineId))) return null;
  if (id !== OFFLINE_ORDER_ID) return id;
  return findOrderId(send, { id: offlineId ?? '' });
}
