import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import { z } from 'zod';
import type { Caller } from './service';

/** Who a handshake token belongs to, or why the server turns it away. */
type Identify = (token: string) => Caller | 'invalid' | 'expired';

export type Realtime = {
  attach: (server: HttpServer, identify: Identify, accepts: () => boolean) => void;
  /** To everybody of a business who joined its room. */
  emit: (tenantId: string, event: string, payload?: unknown) => void;
  emitToAll: (event: string, payload?: unknown) => void;
  /**
   * "network" cuts the line, after which clients reconnect by themselves; "server" sends them away,
   * after which they don't.
   */
  dropLinks: (as: 'network' | 'server') => void;
  close: () => Promise<void>;
};

const joinPos = z.strictObject({ tenantId: z.string(), posSessionId: z.string().optional() });
const joinKds = z.strictObject({ tenantId: z.string(), kdsScreenId: z.string() });

export function createRealtime(): Realtime {
  let io: Server | null = null;
  const links = () => io?.of('/realtime');

  function welcome(socket: Socket, identify: Identify) {
    const caller = identify(String(socket.handshake.auth.token ?? ''));
    if (typeof caller === 'string') {
      socket.emit('auth_error', { reason: caller });
      socket.disconnect();
      return;
    }
    const join = (tenantId: unknown, done?: () => void) => {
      if (tenantId === caller.tenant.id) void socket.join(caller.tenant.id);
      else console.error(`demo: a socket asked for the room of another business: ${tenantId}`);
      done?.();
    };
    socket.on('join_tenant', join);
    socket.on('join_pos', (payload, done) => join(joinPos.safeParse(payload).data?.tenantId, done));
    socket.on('join_kds', (payload, done) => join(joinKds.safeParse(payload).data?.tenantId, done));
  }

  return {
    attach: (server, identify, accepts) => {
      io = new Server(server, {
        cors: { origin: true },
        allowRequest: (_request, answer) => answer(null, accepts()),
      });
      io.of('/realtime').on('connection', (socket) => welcome(socket, identify));
    },
    emit: (tenantId, event, payload) => {
      links()?.to(tenantId).emit(event, payload);
    },
    emitToAll: (event, payload) => {
      links()?.emit(event, payload);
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
