import { withinLimit } from '@/core/api/timeLimit';
import { keyValueStore } from '@/platform/keyValueStore';
import { isOutOfRoom } from '@/platform/keyValueStore/makeRoom';
import type { QueuedSale } from './queuedSale';
import { isOfOtherVersion, readStoredSale, readStoredSales, recordKeyOf } from './storedSales';
import type { SaleChange, SyncStore } from './syncStore';

const OPERATION_LIMIT_MS = 20_000;
const NOT_STORED =
  'El almacenamiento local no respondió. La venta NO se guardó: reintentá en unos segundos.';

/**
 * The queue of this device, with a record for each sale: storing one costs the same however many wait,
 * and neither a damaged record nor another window of the app can take others with it.
 */
export class KeyValueSyncStore implements SyncStore {
  /** As the device holds them, unless another window changes them. */
  private sales = new Map<string, QueuedSale>();
  private hasRead = false;
  /** What became of sales for which the device has no room left, and what it still holds of them. */
  private unstored = new Map<string, { sale: QueuedSale; stored: string }>();
  private readonly onNewSales: () => void;

  /** Told of sales that were queued here, or found on the device. */
  constructor(onNewSales = () => {}) {
    this.onNewSales = onNewSales;
  }

  all(): Promise<readonly QueuedSale[]> {
    return this.withLock(async (signal) => {
      if (!this.hasRead || keyValueStore.isShared) await this.readAll(signal);
      return [...this.sales.values()].sort(byAge);
    });
  }

  find(id: string): Promise<QueuedSale | null> {
    return this.withLock(() => this.read(id));
  }

  async enqueue(sale: QueuedSale): Promise<void> {
    await this.withLock(async (signal) => {
      const known = await this.read(sale.id);
      if (!known && (await isOfOtherVersion(sale))) return;
      const queued = known ? withMissingPayments(known, sale) : sale;
      if (queued === known) return;
      await this.write(queued, signal);
      // The cashier has been told that it failed, so the device has to forget it again.
      if (signal.aborted) this.removeUnlessStoredSince(sale.id);
    });
    this.onNewSales();
  }

  change(id: string, change: SaleChange): Promise<QueuedSale | null> {
    return this.withLock(async (signal) => {
      const known = await this.read(id);
      const changed = known && change(known);
      if (changed && changed !== known) {
        await this.write(changed, signal).catch((error) =>
          this.rememberStep(known, changed, error),
        );
      }
      if (known && !changed) await this.remove(id);
      return changed;
    });
  }

  /**
   * Runs one operation after the other. One that takes too long fails for its caller and lets the next
   * one start; it can't be stopped, but learns from its signal that nobody waits for it.
   */
  private withLock<Result>(operation: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
    return keyValueStore.exclusively('kova-sync-queue', () => {
      const controller = new AbortController();
      return withinLimit(operation(controller.signal), {
        milliseconds: OPERATION_LIMIT_MS,
        cancel: () => controller.abort(),
      }).catch((error: Error) => {
        throw error.name === 'TimeoutError' ? new Error(NOT_STORED) : error;
      });
    });
  }

  private async readAll(signal: AbortSignal) {
    const sales = (await readStoredSales(signal)).map((sale) => this.latest(sale));
    // By now there may be newer ones.
    if (signal.aborted) return;
    const hasNew = sales.some(({ id }) => !this.sales.has(id));
    this.sales = new Map(sales.map((sale) => [sale.id, sale]));
    this.hasRead = true;
    if (hasNew) this.onNewSales();
  }

  private async read(id: string): Promise<QueuedSale | null> {
    const isKnown = this.hasRead && !keyValueStore.isShared;
    if (isKnown) return this.sales.get(id) ?? null;
    const sale = await readStoredSale(id);
    return sale && this.latest(sale);
  }

  /**
   * Only what is sent makes room again, so a sale goes on without its last steps on the device. After a restart they
   * are taken once more: a repeat is harmless.
   */
  private rememberStep(known: QueuedSale, sale: QueuedSale, error: unknown) {
    if (!isOutOfRoom(error)) throw error;
    const stored = this.unstored.get(sale.id)?.stored ?? JSON.stringify(known);
    this.unstored.set(sale.id, { sale, stored });
    this.sales.set(sale.id, sale);
  }

  /** Unless another window has gone on with it. */
  private latest(stored: QueuedSale): QueuedSale {
    const unstored = this.unstored.get(stored.id);
    return unstored?.stored === JSON.stringify(stored) ? unstored.sale : stored;
  }

  private async write(sale: QueuedSale, signal: AbortSignal) {
    await keyValueStore.setItem(recordKeyOf(sale.id), JSON.stringify(sale));
    this.unstored.delete(sale.id);
    if (!signal.aborted) this.sales.set(sale.id, sale);
  }

  private async remove(id: string) {
    await keyValueStore.removeItem(recordKeyOf(id));
    this.unstored.delete(id);
    this.sales.delete(id);
  }

  private removeUnlessStoredSince(id: string) {
    this.withLock(async () => {
      if (!this.sales.has(id)) await this.remove(id);
    }).catch(() => undefined);
  }
}

const byAge = (a: QueuedSale, b: QueuedSale) => Date.parse(a.createdAt) - Date.parse(b.createdAt);

/** A cart may have been saved as an open tab, and charged after the app was killed over it. */
const withMissingPayments = (known: QueuedSale, sale: QueuedSale): QueuedSale =>
  known.payments.length > 0 || sale.payments.length === 0
    ? known
    : { ...sale, createdAt: known.createdAt, orderId: known.orderId };
