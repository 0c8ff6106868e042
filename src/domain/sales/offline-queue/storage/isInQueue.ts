import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { getSyncStore, hasSyncStore } from './syncStore';

/** Whether the cart is in the queue already, because the app was closed before it was emptied. */
export async function isCartInQueue(): Promise<boolean> {
  const { committedOfflineId } = useActiveOrderStore.getState();
  return committedOfflineId !== null && isInQueue(committedOfflineId);
}

export async function isInQueue(cartId: string): Promise<boolean> {
  if (!hasSyncStore()) return false;
  const sale = await getSyncStore()
    .find(cartId)
    .catch(() => null);
  return sale !== null;
}
