import { AlertsController } from '@/domain/live/alerts/AlertsController';
import { AlertsSheetHost } from '@/domain/live/alerts/AlertsSheetHost';
import { PosRealtimeMount } from '@/domain/live/realtime/PosRealtimeMount';
import { TableServiceCallsRealtimeMount } from '@/domain/room/waiter-calls/TableServiceCallsRealtimeMount';
import { WaiterCallOverlayHost } from '@/domain/room/waiter-calls/WaiterCallOverlayHost';
import { PrintListenerMount } from '@/printing/PrintListenerMount';

/** Listen, ring and print for as long as somebody is signed in, whatever screen is open. */
export function SignedInServices() {
  return (
    <>
      <PosRealtimeMount />
      <TableServiceCallsRealtimeMount />
      <WaiterCallOverlayHost />
      <PrintListenerMount />
      <AlertsController />
      <AlertsSheetHost />
    </>
  );
}
