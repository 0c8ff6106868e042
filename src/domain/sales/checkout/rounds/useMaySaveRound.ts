import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { useIsOnline } from '../../offline-queue/offlineQueue';
import { useSentCarts } from '../sale-record/sentCarts';

/**
 * Whether the cart's round can wait on the device: its guests are found by their table. What was sent of it before may
 * be on their account already, and is known there only as it was.
 */
export function useMaySaveRound(): boolean {
  const isOnline = useIsOnline();
  const orderId = useActiveOrderStore(({ attachedOrder }) => attachedOrder?.id);
  const hasTable = useActiveOrderStore(({ place }) => place.tableId !== null);
  const cartId = useActiveOrderStore(({ committedOfflineId }) => committedOfflineId);
  const isAsSent = useSentCarts(({ rounds }) =>
    rounds.every((round) => round.orderId !== orderId || round.cartId === cartId),
  );
  return !isOnline && orderId !== undefined && hasTable && isAsSent;
}
