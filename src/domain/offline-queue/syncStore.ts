import type { SyncItem } from './syncItem';

/** Answers the item itself to leave it as it is, and null to remove it. */
export type ItemChange = (item: SyncItem) => SyncItem | null;

export type SyncStore = {
  /**
   * Queues what isn't queued yet, all of it in one write. It is on the device once this resolves, and
   * nothing of it is queued when this rejects.
   */
  enqueue: (items: readonly Omit<SyncItem, 'id'>[]) => Promise<void>;
  /** In the order of queueing. */
  all: () => Promise<readonly SyncItem[]>;
  /** Reaches the device a moment later, as does `remove`. */
  update: (id: number, patch: Partial<SyncItem>) => Promise<void>;
  remove: (ids: readonly number[]) => Promise<void>;
  findByDedupKey: (key: string) => Promise<SyncItem | undefined>;
  /** For changes that must not get lost: on the device once this resolves, undone when it rejects. */
  rewrite: (change: ItemChange) => Promise<void>;
};

let registered: SyncStore | null = null;

export function setSyncStore(store: SyncStore) {
  registered = store;
}

export const hasSyncStore = () => registered !== null;

export function getSyncStore(): SyncStore {
  if (registered) return registered;
  throw new Error('SyncStore no registrado: llamá setSyncStore() en el bootstrap.');
}
