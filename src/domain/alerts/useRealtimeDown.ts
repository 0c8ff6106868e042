import { useEffect } from 'react';
import type { RealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { useLink } from '@/domain/live/realtime/linkState';
import { shareBinding } from '@/domain/live/realtime/shareBinding';
import {
  checkService,
  flushInBackground,
  isOnline,
} from '@/domain/sales/offline-queue/sending/offlineQueue';

/** Nobody is told of a shorter interruption. */
const GRACE_MS = 8000;

const watchLink = shareBinding((socket: RealtimeSocket) => {
  let grace: ReturnType<typeof setTimeout> | undefined;
  const onDisconnect = () => {
    grace = setTimeout(() => useLink.setState({ state: 'lost' }), GRACE_MS);
    if (isOnline()) void checkService();
  };
  const onConnect = () => {
    clearTimeout(grace);
    useLink.setState({ state: 'up' });
    flushInBackground();
  };
  socket.on('connect', onConnect);
  socket.on('disconnect', onDisconnect);
  // It may have come back, or gone, before this began to listen.
  if (socket.connected) onConnect();
  else if (useLink.getState().state === 'up') onDisconnect();
  return () => {
    clearTimeout(grace);
    socket.off('connect', onConnect);
    socket.off('disconnect', onDisconnect);
  };
});

/** Whether the live link has been lost for a while. One that never stood is not lost. */
export function useRealtimeDown(): boolean {
  useEffect(() => watchLink(), []);
  return useLink(({ state }) => state === 'lost');
}
