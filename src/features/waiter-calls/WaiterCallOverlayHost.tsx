/*
 * Shows the first of the incoming calls as an overlay and rings for it, provided that the user may
 * attend and the shell isn't set for guests. Answering goes to the server first and then takes the
 * call out of the store, while dismissing touches the store only. Once the front call is gone, the
 * next one moves up.
 */
import { useEffect } from 'react';
import { useErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import {
  incomingCallsStore,
  useIncomingCalls,
} from '@/domain/room/service-calls/incomingCallsStore';
import { useAcknowledgeServiceCall } from '@/domain/room/service-calls/serviceCallQueries';
import { bringBackLater } from '@/domain/room/service-calls/useTableServiceCallsRealtime';
import { useShellStore } from '@/shell/shellStore';
import { IncomingCallOverlay } from './IncomingCallOverlay';
import { useWaiterCallRing } from './useWaiterCallRing';

/** Puts the guest who has waited longest before everything else, until somebody answers. */
export function WaiterCallOverlayHost() {
  const canAttend = useCan('TABLE_SERVICE_ATTEND');
  const isForGuests = useShellStore((shell) => shell.isForGuests);
  const mayAttend = canAttend && !isForGuests;
  const calls = useIncomingCalls();
  const [head, ...others] = calls;
  const { start, stop } = useWaiterCallRing();
  const acknowledge = useAcknowledgeServiceCall();
  const showError = useErrorToast();
  const callId = mayAttend ? head?.callId : undefined;

  // One that rings now is heard behind those that were missed.
  const ringing = head?.isQuiet ? calls.find(({ isQuiet }) => !isQuiet) : head;
  const ringingId = mayAttend ? ringing?.callId : undefined;

  // Depends on the id alone, so calls that join the line don't ring again. When the id changes,
  // the cleanup stops the old ring first, without which the next start would do nothing.
  useEffect(() => {
    if (!ringingId) return;
    start();
    return stop;
  }, [ringingId, start, stop]);

  if (!head || !callId) return null;

  async function attend(id: string) {
    if (acknowledge.isPending) return;
    // The effect would fall silent only when the id changes, which is after the server has
    // answered.
    stop();
    try {
      await acknowledge.mutateAsync(id);
      incomingCallsStore.remove(id);
    } catch (error) {
      showError(error);
      // The failed call makes way for the next in line until a later look brings it back.
      bringBackLater(id);
    }
  }

  return (
    <IncomingCallOverlay
      key={callId}
      call={head}
      queueExtra={others.length}
      acknowledging={acknowledge.isPending}
      onAcknowledge={() => attend(callId)}
      onDismiss={() => incomingCallsStore.dismiss(callId)}
    />
  );
}
