import type { RealtimeSocket } from './createRealtimeSocket';
import { connectSocket } from './socket';

type Handlers = {
  /** Joins rooms and catches up, on every connection and at once where one stands. */
  connect: () => void;
  [event: string]: (payload?: unknown) => void;
};

/** Sees to the connection, too. Answers how to take exactly these handlers off again. */
export function listenToSocket(socket: RealtimeSocket, handlers: Handlers): () => void {
  for (const [event, handler] of Object.entries(handlers)) socket.on(event, handler);
  connectSocket();
  if (socket.connected) handlers.connect();
  return () => {
    for (const [event, handler] of Object.entries(handlers)) socket.off(event, handler);
  };
}
