import { apiClient, getApiBaseUrl } from '@/core/api/apiClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { network } from '@/platform/network';
import { flushSyncQueue } from './flushSyncQueue';
import { KeyValueSyncStore } from './keyValueSyncStore';
import { getSyncStore, setSyncStore } from './syncStore';

/*
 * The sales made without a network, and their way to the server. What this queue promises:
 *
 * 1. A sale is on the device before anything is sent.
 * 2. One pass at a time.
 * 3. A repeat is harmless.
 * 4. An unsent sale never disappears by itself.
 */

let isLineUp: boolean | null = null;

/** Whether a checkout may count on the server. True until the network has been heard of. */
export const isOnline = () => isLineUp ?? true;

/** Called once at start-up. From then on sales leave the device whenever they can. */
export function startOfflineQueue() {
  setSyncStore(new KeyValueSyncStore());

  network.subscribe(({ isConnected, isInternetReachable }) => {
    const wasLineUp = isLineUp;
    isLineUp = isConnected === true && isInternetReachable !== false;
    if (isLineUp && !wasLineUp) flushUnheard();
  });

  let tenantId = getTenantId();
  useCurrentUserStore.subscribe(() => {
    const previous = tenantId;
    tenantId = getTenantId();
    if (tenantId !== null && tenantId !== previous) flushUnheard();
  });
}

let running: Promise<void> | null = null;
let next: Promise<void> | null = null;

/**
 * Sends what is due. During a pass it asks for one more after it, because no timer would make up for a
 * call that is dropped.
 */
export function flushOffline(): Promise<void> {
  if (!running) {
    running = flushSyncQueue({ store: getSyncStore(), request, isOnline, getTenantId }).finally(
      () => {
        running = null;
      },
    );
    return running;
  }
  next ??= running
    .catch(() => undefined)
    .then(() => {
      next = null;
      return flushOffline();
    });
  return next;
}

/** For whoever only gives the occasion. The sales stay queued, whatever goes wrong. */
export const flushUnheard = () => void flushOffline().catch(() => undefined);

/** Whose sales may be sent: nobody's before the API is set up, nor while nobody is signed in. */
function getTenantId(): string | null {
  if (!getApiBaseUrl() || !tokenStore.getAccessToken()) return null;
  return useCurrentUserStore.getState().user?.tenantId ?? null;
}

/** An answer without a readable body is an empty one. */
async function request(endpoint: string, method: string, json?: unknown): Promise<unknown> {
  const response = await apiClient(endpoint, { method, json });
  return response.json<unknown>().catch(() => ({}));
}
