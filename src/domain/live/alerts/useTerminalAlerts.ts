/*
 * Gathers the state that the alerts are built from: waiting online orders, unprinted tickets,
 * offline status, unsynced sales and the live link. The pending orders also drive two rings, one
 * for a higher count and one for a scheduled hour. Both use the same chime, so `silence` stops it
 * whichever of them started it.
 */
import { useOfflineSales } from '@/domain/sales/offline-queue/useOfflineSales';
import { useOfflineStatus } from '@/domain/sales/offline-queue/useOfflineStatus';
import { useOrderChime } from '../chime/useOrderChime';
import { useOnlineOrdersRealtime } from '../realtime/useOnlineOrdersRealtime';
import { useRealtimeDown } from '../realtime/useRealtimeDown';
import { useUnprintedCount } from './printHealth';
import { buildTerminalAlerts } from './terminalAlerts';
import { useNewOrderRing } from './useNewOrderRing';
import { usePendingOnlineOrders } from './usePendingOnlineOrders';
import { useScheduledOrderRing } from './useScheduledOrderRing';

/** Watches over the terminal, and rings for new orders. One screen element runs it for the whole app. */
export function useTerminalAlerts() {
  const pending = usePendingOnlineOrders();
  const chime = useOrderChime();
  useOnlineOrdersRealtime(pending.isWatched);
  useNewOrderRing(pending, chime);
  useScheduledOrderRing(pending.waiting, chime.start);
  const unprinted = useUnprintedCount();
  const { isOffline } = useOfflineStatus();
  const unsyncedSales = useOfflineSales().sales.length;
  const realtimeDown = useRealtimeDown();
  // While the orders are still loading `pending.count` is null, but `waiting` is an empty list, so
  // this is 0.
  const onlinePending = pending.waiting?.length ?? 0;
  return {
    alerts: buildTerminalAlerts({
      onlinePending,
      unprinted,
      isOffline,
      unsyncedSales,
      realtimeDown,
    }),
    silence: chime.stop,
  };
}
