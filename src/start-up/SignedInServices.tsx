import { useNewOrderRing } from '@/domain/alerts/useNewOrderRing';
import { usePendingOnlineOrders } from '@/domain/alerts/usePendingOnlineOrders';
import { useOrderChime } from '@/domain/chime/useOrderChime';
import { PosRealtimeMount } from '@/domain/realtime/PosRealtimeMount';
import { useOnlineOrdersRealtime } from '@/domain/realtime/useOnlineOrdersRealtime';

/** Listen and ring for as long as somebody is signed in, whatever screen is open. */
export function SignedInServices() {
  return (
    <>
      <PosRealtimeMount />
      <OnlineOrdersWatch />
    </>
  );
}

function OnlineOrdersWatch() {
  const pending = usePendingOnlineOrders();
  const chime = useOrderChime();
  useOnlineOrdersRealtime(pending.isWatched);
  useNewOrderRing(pending, chime);
  return null;
}
