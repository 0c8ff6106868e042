import { type Socket as Client, io } from 'socket.io-client';
import { steadyNow } from '@/core/dates/deviceClock';
import { computeSocketRetryDelayMs, LONGEST_DELAY_MS } from './retryDelay';

/** What the server sent along, unchecked. */
type Handler = (payload?: unknown) => void;

export type RealtimeSocket = {
  readonly connected: boolean;
  /** Any event of the server, and "connect" and "disconnect" of the connection itself. */
  on: (event: string, handler: Handler) => void;
  off: (event: string, handler: Handler) => void;
};

type Options = {
  address: string;
  /** What the server learns of whoever connects. */
  getAuth: () => Record<string, string | null>;
  /** The server turned the connection away before it stood. */
  onRefused: () => void;
};

/** A connection that ends sooner was not worth having, and the next attempt waits longer. */
const LASTING_MS = 5000;

/**
 * One connection to the server that comes back by itself until it is closed. The library's own way
 * to reconnect gives up when the server ends a connection, and can't be hurried when the network
 * returns.
 */
export function createRealtimeSocket({ address, getAuth, onRefused }: Options) {
  const handlers = new Map<string, Set<Handler>>();
  let client: Client | null = null;
  let isConnecting = false;
  let isClosed = false;
  let connectedAt: number | null = null;
  let failures = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;

  function tell(event: string, payload?: unknown) {
    for (const handler of [...(handlers.get(event) ?? [])]) handler(payload);
  }

  function createClient(): Client {
    const fresh = io(address, { autoConnect: false, reconnection: false });
    fresh.onAny(tell);
    fresh.on('connect', () => {
      isConnecting = false;
      connectedAt = steadyNow();
      tell('connect');
    });
    fresh.on('disconnect', () => {
      if (connectedAt !== null) {
        if (steadyNow() - connectedAt > LASTING_MS) failures = 0;
        connectedAt = null;
        tell('disconnect');
      }
      connectLater();
    });
    fresh.on('connect_error', () => {
      connectLater();
      if (!fresh.active) onRefused();
    });
    return fresh;
  }

  function connect() {
    if (isClosed || isConnecting || client?.connected) return;
    isConnecting = true;
    clearTimeout(retry);
    client ??= createClient();
    client.auth = getAuth();
    client.connect();
  }

  function connectLater() {
    isConnecting = false;
    clearTimeout(retry);
    if (isClosed) return;
    const delay = computeSocketRetryDelayMs(failures) * (0.5 + Math.random());
    retry = setTimeout(connect, Math.min(delay, LONGEST_DELAY_MS));
    failures += 1;
  }

  return {
    get connected() {
      return client?.connected ?? false;
    },
    on(event: string, handler: Handler) {
      handlers.set(event, (handlers.get(event) ?? new Set()).add(handler));
    },
    off(event: string, handler: Handler) {
      handlers.get(event)?.delete(handler);
    },
    /** Without effect while connected or connecting. */
    connect,
    send(event: string, payload: unknown) {
      // Nothing is kept for a later connection: rooms are joined anew on each.
      if (client?.connected) client.emit(event, payload);
    },
    /** For a connection that is being made or will be. */
    setToken(token: string) {
      if (client) client.auth = { token };
    },
    close() {
      isClosed = true;
      handlers.clear();
      clearTimeout(retry);
      client?.disconnect();
    },
  };
}
