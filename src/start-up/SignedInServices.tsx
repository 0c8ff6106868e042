import { AlertsController } from '@/domain/alerts/AlertsController';
import { AlertsSheetHost } from '@/domain/alerts/AlertsSheetHost';
import { PosRealtimeMount } from '@/domain/realtime/PosRealtimeMount';
import { TableServiceCallsRealtimeMount } from '@/domain/waiter-calls/TableServiceCallsRealtimeMount';
import { WaiterCallOverlayHost } from '@/domain/waiter-calls/WaiterCallOverlayHost';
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
