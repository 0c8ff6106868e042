import type { RealtimeSocket } from './createRealtimeSocket';
import { getSocket } from './socket';

/**
 * One binding for all screens that ask for it at the same time: the first one makes it, the last one
 * to leave ends it. It belongs to one socket, so a screen that outlives a sign-out keeps nobody from
 * binding to the next socket.
 */
export function shareBinding<Arguments extends unknown[]>(
  bind: (socket: RealtimeSocket, ...args: Arguments) => () => void,
) {
  let latest: { socket: RealtimeSocket; users: number; unbind: () => void } | null = null;

  return (...args: Arguments): (() => void) => {
    const socket = getSocket();
    if (latest?.socket !== socket) latest = { socket, users: 0, unbind: bind(socket, ...args) };
    const binding = latest;
    binding.users += 1;
    return () => {
      binding.users -= 1;
      if (binding.users > 0) return;
      binding.unbind();
      if (latest === binding) latest = null;
    };
  };
}
