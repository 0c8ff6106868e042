import { AlertsController } from '@/domain/alerts/AlertsController';
import { AlertsSheetHost } from '@/domain/alerts/AlertsSheetHost';
import { PosRealtimeMount } from '@/domain/realtime/PosRealtimeMount';
import { TableServiceCallsRealtimeMount } from '@/domain/waiter-calls/TableServiceCallsRealtimeMount';
import { WaiterCallOverlayHost } from '@/domain/waiter-calls/WaiterCallOverlayHost';

/** Listen and ring for as long as somebody is signed in, whatever screen is open. */
export function SignedInServices() {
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
