import { useFollowBranch } from '@/domain/branches/useFollowBranch';
import { AlertsController } from '@/domain/live/alerts/AlertsController';
import { AlertsSheetHost } from '@/domain/live/alerts/AlertsSheetHost';
import { PosRealtimeMount } from '@/domain/live/realtime/PosRealtimeMount';
import { TableServiceCallsRealtimeMount } from '@/domain/room/waiter-calls/TableServiceCallsRealtimeMount';
import { WaiterCallOverlayHost } from '@/domain/room/waiter-calls/WaiterCallOverlayHost';
import { usePushWake } from '@/printing/push/usePushWake';

/** Listen and ring for as long as somebody is signed in, whatever screen is open. */
export function SignedInServices() {
  usePushWake();
  useFollowBranch();
  return (
    <>
      <PosRealtimeMount />
      <TableServiceCallsRealtimeMount />
      <WaiterCallOverlayHost />
      <AlertsController />
      <AlertsSheetHost />
    </>
  );
}
