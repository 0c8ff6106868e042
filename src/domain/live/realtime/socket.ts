import { env } from '@/core/config/env';
import { tokenStore } from '@/core/session/tokenStore';
import { createRealtimeSocket, type RealtimeSocket } from './createRealtimeSocket';
import { useLink } from './linkState';

/** The one connection of whoever is signed in. It knows no business event: listeners do. */
let shared: ReturnType<typeof createRealtimeSocket> | null = null;
let onAuthError: ((reason: string) => void) | null = null;

/** A namespace of the server, not a path on it. */
export const realtimeAddress = () => `${new URL(env.wsUrl).origin}/realtime`;

function sharedSocket() {
  if (shared) return shared;
  shared = createRealtimeSocket({
    address: realtimeAddress(),
    getAuth: () => ({ token: tokenStore.getAccessToken() }),
    onRefused: () => onAuthError?.('invalid'),
  });
  shared.on('auth_error', (payload) => onAuthError?.(reasonOf(payload)));
  return shared;
}

function reasonOf(payload: unknown): string {
  const { reason } = (payload ?? {}) as { reason?: unknown };
  return typeof reason === 'string' ? reason : 'invalid';
}

/** The same socket until it is dropped, connected or not. */
export const getSocket = (): RealtimeSocket => sharedSocket();

export const hasSocket = () => shared !== null;

export const connectSocket = () => sharedSocket().connect();

/** Also drops the socket: whoever signs in next gets a new one. */
export function disconnectSocket() {
  const dropped = shared;
  shared = null;
  dropped?.close();
  // Nobody hears of its end, and the next one may never stand.
  useLink.setState({ state: 'awaited' });
}

/** For the next connection; a live one goes on. */
export const updateSocketToken = (accessToken: string) => shared?.setToken(accessToken);

/** Called with the reason when the server refuses the token; a later handler takes its place. */
export function setupSocketErrorHandlers(handler: (reason: string) => void) {
  onAuthError = handler;
}

// Rooms are joined on every "connect", and left by disconnecting.

export const joinTenantRoom = (tenantId: string) => sharedSocket().send('join_tenant', tenantId);

/** The till's id is left out while none is open. */
export const joinPosRoom = (room: { tenantId: string; posSessionId?: string }) =>
  sharedSocket().send('join_pos', room);

export const joinKdsRoom = (room: { tenantId: string; kdsScreenId: string }) =>
  sharedSocket().send('join_kds', room);
