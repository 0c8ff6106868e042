import { withinLimit } from '@/core/api/timeLimit';
import { readStoredQueue } from './readStoredQueue';
import { registrarParaFlush } from './registrarParaFlush';
import { addItems, changeItems, type StoredQueue, writeStoredQueue } from './storedQueue';
import type { SyncItem } from './syncItem';
import type { ItemChange, SyncStore } from './syncStore';

const OPERATION_LIMIT_MS = 20_000;
const WRITE_DELAY_MS = 250;
const NOT_STORED =
  'El almacenamiento local no respondió. La venta NO se guardó: reintentá en unos segundos.';

const inTime = <Result>(work: Promise<Result>, cancel = () => {}) =>
  withinLimit(work, { milliseconds: OPERATION_LIMIT_MS, cancel });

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
        return inTime(operation(controller.signal), () => controller.abort());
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
    this.reading ??= inTime(readStoredQueue()).finally(() => {
      this.reading = null;
    });
    const stored = await this.reading;
    if (!this.queue) {
      this.queue = stored;
      this.saved = stored;
    }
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
      await this.writeToDevice(queue);
    });
  }

  enqueue(added: readonly Omit<SyncItem, 'id'>[]): Promise<void> {
    return this.withLock(async (signal) => {
      const queue = await this.read();
      const known = new Set(queue.items.map(({ dedupKey }) => dedupKey));
      const missing = added.filter(({ dedupKey }) => !dedupKey || !known.has(dedupKey));
      if (missing.length > 0) await this.save(addItems(queue, missing), signal);
    });
  }

  async all(): Promise<readonly SyncItem[]> {
    return (await this.read()).items;
  }

  update(id: number, patch: Partial<SyncItem>): Promise<void> {
    return this.change((item) => (item.id === id ? { ...item, ...patch } : item));
  }

  remove(ids: readonly number[]): Promise<void> {
    return this.change((item) => (ids.includes(item.id) ? null : item));
  }

  async findByDedupKey(key: string): Promise<SyncItem | undefined> {
    return (await this.all()).find(({ dedupKey }) => dedupKey === key);
  }

  rewrite(change: ItemChange): Promise<void> {
    return this.withLock(async (signal) =>
      this.save(changeItems(await this.read(), change), signal),
    );
  }

  private change(change: ItemChange): Promise<void> {
    return this.withLock(async () => this.write(changeItems(await this.read(), change)));
  }

  /** The device first: what could not be written has never been in the queue. */
  private async save(queue: StoredQueue, signal: AbortSignal) {
    if (signal.aborted) return;
    await this.writeToDevice(queue);
    if (!signal.aborted) {
      this.queue = queue;
      return;
    }
    // Whoever asked for it has been told that it failed, so the device has to forget it again.
    this.saved = null;
    await this.flush();
  }

  private async writeToDevice(queue: StoredQueue) {
    const { saved } = this;
    // Unknown until all of it is written.
    this.saved = null;
    await writeStoredQueue(queue, saved);
    this.saved = queue;
  }
}
