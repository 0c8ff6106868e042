import type { QueuedSale } from './queuedSale';

export type SyncStore = {
  /** Oldest first. */
  all: () => Promise<readonly QueuedSale[]>;
  find: (id: string) => Promise<QueuedSale | null>;
  /**
   * The sale is on the device once this resolves, and not queued when it rejects. One that is queued
   * already stays as it is, so a checkout may be run again.
   */
  enqueue: (sale: QueuedSale) => Promise<void>;
  /** Answers the sale as it is afterwards: null when it is gone, before or by this change. */
  change: (id: string, change: SaleChange) => Promise<QueuedSale | null>;
};

/** Answers the sale itself to leave it as it is, and null to remove it. */
export type SaleChange = (sale: QueuedSale) => QueuedSale | null;

let registered: SyncStore | null = null;

export function setSyncStore(store: SyncStore) {
  registered = store;
}

export const hasSyncStore = () => registered !== null;

export function getSyncStore(): SyncStore {
  if (registered) return registered;
  throw new Error('SyncStore no registrado: llamá setSyncStore() en el bootstrap.');
}
