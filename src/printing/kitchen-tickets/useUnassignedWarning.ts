import { useEffect } from 'react';
import { useCan } from '@/core/permissions/grants';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { getSocket } from '@/domain/live/realtime/socket';

/** The branch accepts an order right after it has told of it. */
const ACCEPTED_BY_MS = 3000;

/** For as long as somebody is signed in who follows web orders. */
export function useUnassignedWarning() {
  const isInUse = useCan('ONLINE_ORDER_VIEW');
  const tenantId = useCurrentUser()?.tenantId;
  useEffect(() => {
    if (!isInUse || !tenantId) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const unlisten = listenToSocket(getSocket(), {
      // Others see to the rooms.
      connect: () => undefined,
      [REALTIME_EVENTS.NEW_ONLINE_ORDER](payload) {
        const { id } = (payload ?? {}) as { id?: unknown };
        if (typeof id === 'string') timers.add(setTimeout(() => void warn(id), ACCEPTED_BY_MS));
      },
    });
    return () => {
      unlisten();
      for (const timer of timers) clearTimeout(timer);
    };
  }, [isInUse, tenantId]);
}

/** Nothing is lost without the notice. */
const warn = (orderId: string) =>
  import('./warnOfUnassigned')
    .then(({ warnOfUnassigned }) => warnOfUnassigned(orderId))
    .catch(() => undefined);
