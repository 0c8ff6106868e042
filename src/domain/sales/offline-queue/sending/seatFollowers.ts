import type { QueuedSale } from '../storage/queuedSale';
import type { SyncStore } from '../storage/syncStore';
import { hasLostGuests, isUnpaidOrder } from '../why-it-waits/unpaidOrder';

/**
 * What the same guests ordered later, while this order waited, is for the account that it has opened: nobody could
 * have charged them in between.
 */
export async function seatFollowers(store: SyncStore, sale: QueuedSale, accountId: string) {
  const tableId = sale.order?.tableId;
  if (!tableId || !isUnpaidOrder(sale)) return;
  for (const { id } of await store.all()) {
    await store.change(id, (other) => {
      const isTheirs = other.order?.tableId === tableId && isUnpaidOrder(other);
      if (id === sale.id || !isTheirs || hasLostGuests(other)) return other;
      const accountIds = [...(other.seat?.accountIds ?? []), accountId];
      return { ...other, seat: { ...other.seat, isTaken: true, accountIds } };
    });
  }
}
