import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { hasFailed, type NewSyncItem, type SyncItem, syncDedupKey } from './syncItem';
import type { SyncStore } from './syncStore';

/**
 * Queues the writes of one sale for the business that is signed in: all of them or, when this rejects,
 * none. Those that are already queued are left out, so a checkout may be run again.
 */
export function enqueueSyncItem(
  store: SyncStore,
  added: NewSyncItem | readonly NewSyncItem[],
  now: () => number = Date.now,
): Promise<void> {
  const createdAt = new Date(now()).toISOString();
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  return store.enqueue(
    [added].flat().map((item) => ({
      ...item,
      dedupKey: syncDedupKey(item.endpoint, item.payload),
      tenantId,
      retries: 0,
      nextRetryAt: null,
      createdAt,
      lastAttemptAt: null,
      error: null,
    })),
  );
}

/** Makes them as good as new, so that the next pass sends them. */
export async function resetSyncItems(store: SyncStore, ids: readonly number[]): Promise<void> {
  for (const id of ids) await store.update(id, { retries: 0, error: null, nextRetryAt: null });
}

/** Answers how many there were. */
export async function resetFailedSyncItems(store: SyncStore): Promise<number> {
  const failed = (await store.all()).filter(hasFailed);
  await resetSyncItems(store, idsOf(failed));
  return failed.length;
}

/** Only ever at the cashier's word. It is final at once: a discarded sale must not come back. */
export async function discardSyncItems(store: SyncStore, ids: readonly number[]): Promise<void> {
  if (ids.length > 0) await store.rewrite((item) => (ids.includes(item.id) ? null : item));
}

const idsOf = (items: readonly SyncItem[]) => items.map(({ id }) => id);
