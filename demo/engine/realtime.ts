import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import { z } from 'zod';
import type { Rules } from './habits';
import { writeOut } from './writeOut';

/** Who a handshake token belongs to, or why the server turns it away. */
type Identify = (token: string) => { tenant: { id: string } } | 'invalid' | 'expired';

type Gate = {
  identify: Identify;
  /** The room of the pickup display that a token opens. */
  roomOfDisplay: (displayToken: string) => string | undefined;
  accepts: () => boolean;
};

export type Realtime = {
  attach: (server: HttpServer, gate: Gate) => void;
  /** To everybody in a room. That of a business has its id. */
  emit: (room: string, event: string, payload?: unknown) => void;
  /** Sends everybody in a room away, as if they came with a bad token. */
  refuse: (room: string) => void;
  emitToAll: (event: string, payload?: unknown) => void;
  /**
   * "network" cuts the line, after which clients reconnect by themselves; "server" sends them away,
   * after which they don't.
   */
  dropLinks: (as: 'network' | 'server') => void;
  close: () => Promise<void>;
};

/** Where the events of one kitchen station go. */
export const boardRoom = (screenId: string): string => `kds ${screenId}`;
export const displayRoom = (screenId: string): string => `display ${screenId}`;

const joinPos = z.strictObject({ tenantId: z.string(), posSessionId: z.string().optional() });
const joinKds = z.strictObject({ tenantId: z.string(), kdsScreenId: z.string() });

export function createRealtime(rules: Rules): Realtime {
  let io: Server | null = null;
  const links = () => io?.of('/realtime');

  function welcomeDisplay(socket: Socket, room: string | undefined) {
    if (room) {
      void socket.join(room);
      return;
    }
    socket.emit('auth_error', { reason: 'invalid' });
    socket.disconnect();
  }

  function welcome(socket: Socket, identify: Identify) {
    const caller = identify(String(socket.handshake.auth.token ?? ''));
    if (typeof caller === 'string') {
      socket.emit('auth_error', { reason: caller });
      socket.disconnect();
      return;
    }
    const join = (tenantId: unknown, done?: () => void, room = caller.tenant.id) => {
      if (tenantId === caller.tenant.id) void socket.join(room);
      else console.error(`demo: a socket asked for the room of another business: ${tenantId}`);
      done?.();
    };
    socket.on('join_tenant', join);
    socket.on('join_pos', (payload, done) => join(joinPos.safeParse(payload).data?.tenantId, done));
    socket.on('join_kds', (payload, done) => {
      const { tenantId, kdsScreenId = '' } = joinKds.safeParse(payload).data ?? {};
      join(tenantId, done, boardRoom(kdsScreenId));
    });
  }

  return {
    attach: (server, { identify, roomOfDisplay, accepts }) => {
      io = new Server(server, {
        cors: { origin: true },
        allowRequest: (_request, answer) => answer(null, accepts()),
      });
      io.of('/realtime').on('connection', (socket) => {
        const { displayToken } = socket.handshake.auth;
        // The line was cut while it shook hands.
        if (!accepts()) socket.conn.close(true);
        else if (displayToken) welcomeDisplay(socket, roomOfDisplay(String(displayToken)));
        else welcome(socket, identify);
      });
    },
    emit: (room, event, payload) => {
      links()
        ?.to(room)
        .emit(event, writeOut(rules, event, payload));
    },
    refuse: (room) => {
      links()?.to(room).emit('auth_error', { reason: 'invalid' });
      links()?.in(room).disconnectSockets();
    },
    emitToAll: (event, payload) => {
      links()?.emit(event, writeOut(rules, event, payload));
    },
    dropLinks: (as) => {
      for (const socket of links()?.sockets.values() ?? []) {
        if (as === 'server') socket.disconnect();
        else socket.conn.close(true);
      }
    },
    close: async () => {
      await io?.close();
    },
  };
}
