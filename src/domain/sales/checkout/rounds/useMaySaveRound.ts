import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { useIsOnline } from '../../offline-queue/offlineQueue';
import { useSentCarts } from '../sale-record/sentCarts';

/**
 * Whether the cart's round can wait on the device: its guests are found by their table, and what was sent before may
 * be on their account already.
 */
export function useMaySaveRound(): boolean {
  const isOnline = useIsOnline();
  const orderId = useActiveOrderStore(({ attachedOrder }) => attachedOrder?.id);
  const hasTable = useActiveOrderStore(({ place }) => place.tableId !== null);
  const wasSent = useSentCarts(({ rounds }) => rounds.some((round) => round.orderId === orderId));
  return !isOnline && orderId !== undefined && hasTable && !wasSent;
}
