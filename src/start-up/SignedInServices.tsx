/*
 * Calls five hooks and mounts six components that work beside the screens. Nothing is passed
 * between them here: none takes an argument or a prop. `SignedInArea` places them next to
 * `AppShell` rather than within a screen, so going to another screen doesn't unmount them. Once
 * the session is over it renders null instead, which unmounts them all together.
 */
import { useFollowBranch } from '@/domain/branches/useFollowBranch';
import { AlertsController } from '@/features/alerts/AlertsController';
import { AlertsSheetHost } from '@/features/alerts/AlertsSheetHost';
import { VoidFromNotice } from '@/features/order-detail/void/VoidFromNotice';
import { useReadAhead } from '@/features/terminal/data/ahead/useReadAhead';
import { TableServiceCallsRealtimeMount } from '@/features/waiter-calls/TableServiceCallsRealtimeMount';
import { WaiterCallOverlayHost } from '@/features/waiter-calls/WaiterCallOverlayHost';
import { useOwedTickets } from '@/printing/kitchen-tickets/useOwedTickets';
import { useUnassignedWarning } from '@/printing/kitchen-tickets/useUnassignedWarning';
import { usePushWake } from '@/printing/push/usePushWake';
import { PosRealtimeMount } from './realtime/PosRealtimeMount';

/** Listen and ring for as long as somebody is signed in, whatever screen is open. */
export function SignedInServices() {
  usePushWake();
  useOwedTickets();
  useUnassignedWarning();
  useFollowBranch();
  useReadAhead();
  return (
    <>
      <PosRealtimeMount />
      <TableServiceCallsRealtimeMount />
      <WaiterCallOverlayHost />
      <AlertsController />
      <AlertsSheetHost />
      <VoidFromNotice />
    </>
  );
}
