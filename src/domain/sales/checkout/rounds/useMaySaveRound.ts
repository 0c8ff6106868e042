import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { useIsOnline } from '../../offline-queue/sending/offlineQueue';

/** Whether the cart's round can wait on the device: its guests are found by their table. */
export function useMaySaveRound(): boolean {
  const isOnline = useIsOnline();
  const hasAccount = useActiveOrderStore(({ attachedOrder }) => attachedOrder !== null);
  const hasTable = useActiveOrderStore(({ place }) => place.tableId !== null);
  return !isOnline && hasAccount && hasTable;
}
