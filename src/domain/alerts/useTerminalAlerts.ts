/*
 * Gathers the state of the terminal into one list of warnings and starts the hooks that ring for
 * online orders. The pending orders and the chime are each obtained once here and handed on, so
 * both rings start the same chime and the returned silence stops it.
 */
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { useOrderChime } from '@/domain/live/chime/useOrderChime';
import { useMinute } from '@/domain/live/clock/useMinute';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { useUnprintedCount } from './printHealth';
import { buildTerminalAlerts } from './terminalAlerts';
import { useFailedDeliveryNotice } from './useFailedDeliveryNotice';
import { useIsKitchenUnreached } from './useIsKitchenUnreached';
import { useNewOrderRing } from './useNewOrderRing';
import { useOnlineOrdersRealtime } from './useOnlineOrdersRealtime';
import { usePendingOnlineOrders } from './usePendingOnlineOrders';
import { useRealtimeDown } from './useRealtimeDown';
import { useScheduledOrderRing } from './useScheduledOrderRing';
import { useUnservedNames } from './useUnservedNames';

/** Watches over the terminal, and rings for new orders. One screen element runs it for the whole app. */
export function useTerminalAlerts() {
  const pending = usePendingOnlineOrders();
  const chime = useOrderChime();
  useOnlineOrdersRealtime(pending.isWatched);
  useNewOrderRing(pending, chime);
  // Gets the waiting list unfiltered: this ring speaks up only for orders it has seen ahead of
  // their hour, and the filter below would hide them until then.
  useScheduledOrderRing(pending.waiting, chime.start);
  useFailedDeliveryNotice();
  const unprinted = useUnprintedCount();
  const isKitchenUnreached = useIsKitchenUnreached();
  const unserved = useUnservedNames();
  const { isOffline } = useOfflineStatus();
  const { sales } = useOfflineSales();
  const realtimeDown = useRealtimeDown();
  const now = useMinute();
  // Nobody can do anything yet about one that is for tonight.
  const acceptable = pending.waiting?.filter((order) => !isFutureScheduledOrder(order, now));
  // A waiting list that is still null counts as 0. Held-up sales are in both figures: 3 unsynced
  // sales with 1 held up give 3 and 1.
  return {
    alerts: buildTerminalAlerts({
      onlinePending: acceptable?.length ?? 0,
      unprinted,
      isKitchenUnreached,
      unserved,
      isOffline,
      unsyncedSales: sales.length,
      heldUpOrders: sales.filter(({ isHeldUp }) => isHeldUp).length,
      realtimeDown,
    }),
    silence: chime.stop,
  };
}
