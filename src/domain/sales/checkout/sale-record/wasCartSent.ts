import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { useSentCarts } from './sentCarts';

/** Whether the service may know what is in the cart. In another order, it would be sold twice. */
export function wasCartSent(): boolean {
  const { committedOfflineId, items } = useActiveOrderStore.getState();
  const { carts, rounds } = useSentCarts.getState();
  const sentLines = [...carts, ...rounds].flatMap(({ lines }) => lines);
  const sent = new Set(sentLines.map(({ localId }) => localId));
  return committedOfflineId !== null || items.some(({ localId }) => sent.has(localId));
}
