import { withinLimit } from '@/core/api/timeLimit';
import { keyValueStore } from '@/platform/keyValueStore';
import { registrarParaFlush } from './registrarParaFlush';
import { readStoredQueue, type StoredQueue, writeStoredQueue } from './storedQueue';
import type { SyncItem } from './syncItem';
import type { SyncStore } from './syncStore';

const OPERATION_LIMIT_MS = 20_000;
const WRITE_DELAY_MS = 250;
const NOT_STORED =
  'El almacenamiento local no respondió. La venta NO se guardó: reintentá en unos segundos.';

/** The queue of this device, held in memory once it has been read. */
export class KeyValueSyncStore implements SyncStore {
  private queue: StoredQueue | null = null;
  /** What the device holds, as far as known. */
  private saved: StoredQueue | null = null;
  private reading: Promise<StoredQueue> | null = null;
  private lastOperation: Promise<unknown> = Promise.resolve();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    registrarParaFlush(this);
  }

  /**
   * Runs one operation after the other. One that takes too long fails for its caller and lets the next
   * one start; it can't be stopped, but learns from its signal that nobody waits for it.
   */
  withLock<Result>(operation: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
    const result = this.lastOperation
      .then(() => {
        const controller = new AbortController();
        return withinLimit(operation(controller.signal), {
          milliseconds: OPERATION_LIMIT_MS,
          cancel: () => controller.abort(),
        });
      })
      .catch((error: unknown) => {
        if (!(error instanceof Error)) throw new Error(String(error));
        throw error.name === 'TimeoutError' ? new Error(NOT_STORED) : error;
      });
    this.lastOperation = result.catch(() => undefined);
    return result;
  }

  private async read(): Promise<StoredQueue> {
    if (this.queue) return this.queue;
    this.reading ??= readStoredQueue(keyValueStore).finally(() => {
      this.reading = null;
    });
    const stored = await this.reading;
    this.queue ??= stored;
    return this.queue;
  }

  private write(queue: StoredQueue) {
    this.queue = queue;
    this.timer ??= setTimeout(() => this.flush().catch(() => undefined), WRITE_DELAY_MS);
  }

  /** Waits for its turn, or it would write over a sale that is being stored. */
  flush(): Promise<void> {
    return this.withLock(async () => {
      clearTimeout(this.timer);
      this.timer = undefined;
      const { queue } = this;
      if (!queue || queue === this.saved) return;
      await writeStoredQueue(keyValueStore, queue);
      this.saved = queue;
    });
  }

  enqueue(added: readonly Omit<SyncItem, 'id'>[]): Promise<void> {
    return this.withLock(async (signal) => {
      const { seq, items } = await this.read();
      const known = new Set(items.map(({ dedupKey }) => dedupKey));
      const missing = added.filter(({ dedupKey }) => !dedupKey || !known.has(dedupKey));
      if (missing.length === 0) return;
      const numbered = missing.map((item, index) => ({ id: seq + index + 1, ...item }));
      await this.save({ seq: seq + missing.length, items: [...items, ...numbered] }, signal);
    });
  }

  async all(): Promise<readonly SyncItem[]> {
    return (await this.read()).items;
  }

  update(id: number, patch: Partial<SyncItem>): Promise<void> {
    return this.change((items) =>
      items.map((item) => (item.id === id ? { ...item, ...patch } : item)),
    );
  }

  remove(ids: readonly number[]): Promise<void> {
    return this.change((items) => items.filter(({ id }) => !ids.includes(id)));
  }

  async findByDedupKey(key: string): Promise<SyncItem | undefined> {
    return (await this.all()).find(({ dedupKey }) => dedupKey === key);
  }

  rewrite(change: (items: readonly SyncItem[]) => readonly SyncItem[]): Promise<void> {
    return this.withLock(async (signal) => {
      const { seq, items } = await this.read();
      await this.save({ seq, items: change(items) }, signal);
    });
  }

  private change(change: (items: readonly SyncItem[]) => readonly SyncItem[]): Promise<void> {
    return this.withLock(async () => {
      const { seq, items } = await this.read();
      this.write({ seq, items: change(items) });
    });
  }

  /** The device first: what could not be written has never been in the queue. */
  private async save(queue: StoredQueue, signal: AbortSignal) {
    if (signal.aborted) return;
    await writeStoredQueue(keyValueStore, queue);
    if (signal.aborted) {
      // Whoever asked for it has been told that it failed, so the device has to forget it again.
      this.saved = null;
      return this.flush();
    }
    this.queue = queue;
    this.saved = queue;
  }
}
