import { appState } from '@/platform/appState';
import { type Paper, paperOf } from '../kitchen/paperRecord';
import { flushDecided, flushOffline, noteApprovals } from '../sending/offlineQueue';
import { FRESH, type QueuedSale } from '../storage/queuedSale';
import { getSyncStore, hasSyncStore, type SaleChange } from '../storage/syncStore';
import { asOfOtherDay } from '../why-it-waits/refuseOtherDay';
import { isUnpaidOrder } from '../why-it-waits/unpaidOrder';
import { listOfflineSales, type OfflineSale } from './offlineSales';

const REFRESH_MS = 4000;

/** One list for all screens, which redraw only when a sale comes, goes or changes its state. */
let sales: readonly OfflineSale[] = [];
let signature = '';
const listeners = new Set<() => void>();
let stopRefreshing: (() => void) | null = null;

export const getOfflineSales = () => sales;

export function subscribeToOfflineSales(listener: () => void): () => void {
  listeners.add(listener);
  stopRefreshing ??= keepRefreshing();
  // Whoever opens the till's figures may have sold something just before.
  refreshQuietly();
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    stopRefreshing?.();
    stopRefreshing = null;
  };
}

export async function refreshOfflineSales(): Promise<void> {
  if (!hasSyncStore()) return;
  const stored = await readSales();
  const listed = listOfflineSales(stored, await papersOf(stored));
  const next = JSON.stringify(listed);
  if (next === signature) return;
  signature = next;
  sales = listed;
  for (const listener of listeners) listener();
}

/** An evening may have passed since somebody has looked at them. */
async function readSales(): Promise<readonly QueuedSale[]> {
  const store = getSyncStore();
  const sales = await store.all();
  const outdated = sales.filter((sale) => asOfOtherDay(sale) !== sale);
  for (const { id } of outdated) await store.change(id, asOfOtherDay);
  return outdated.length > 0 ? store.all() : sales;
}

/** For whoever reads that the service has none of them. */
async function papersOf(stored: readonly QueuedSale[]): Promise<ReadonlyMap<string, Paper>> {
  const papers = new Map<string, Paper>();
  for (const sale of stored.filter(isUnpaidOrder)) {
    papers.set(sale.id, await paperOf(sale).catch(() => 'none'));
  }
  return papers;
}

/** Sends also what waits for its turn. Failed sales have a retry of their own. */
export async function retryAllOfflineSales() {
  const store = getSyncStore();
  const waiting = (await store.all()).filter(({ nextRetryAt }) => nextRetryAt);
  for (const { id } of waiting) await store.change(id, (sale) => ({ ...sale, nextRetryAt: null }));
  await flushOffline();
  await refreshOfflineSales();
}

/** How long the service has stumbled over them counts on: otherwise their ways out would be gone for an hour. */
export const retryOfflineSales = (sales: readonly OfflineSale[]) =>
  decide(sales, () => (sale) => ({ ...sale, ...FRESH, stumbles: sale.stumbles }));

/**
 * Sends sales as people have decided about them. In another window somebody may have been faster: what is no
 * longer as it was shown stays as it is.
 */
export const changeOfflineSales = (changed: readonly OfflineSale[], change: SaleChange) =>
  decide(
    changed,
    ({ obstacle }) =>
      (sale) =>
        sale.obstacle === obstacle ? change(sale) : sale,
  );

/** With a manager's approvals for what the service refuses, by sale. */
export async function approveOfflineSales(
  sales: readonly OfflineSale[],
  approvalTokens: ReadonlyMap<string, string>,
) {
  noteApprovals(approvalTokens);
  await retryOfflineSales(sales);
}

/** They are sent before all others. */
async function decide(sales: readonly OfflineSale[], changeOf: (sale: OfflineSale) => SaleChange) {
  await flushDecided(
    sales.map(({ key }) => key),
    async () => {
      for (const sale of sales) await getSyncStore().change(sale.key, changeOf(sale));
    },
  );
  await refreshOfflineSales();
}

/**
 * Before its cash is booked as a movement of a till. Answers the tills that may have that movement already,
 * or null when the sale is gone.
 */
export async function noteCashIn({ key }: OfflineSale, tillId: string) {
  let earlier: readonly string[] = [];
  const noted = await getSyncStore().change(key, (sale) => {
    earlier = sale.cashInTills ?? [];
    return { ...sale, cashInTills: [...new Set([...earlier, tillId])] };
  });
  return noted && earlier;
}

/**
 * Only ever at the cashier's word. Answers what `restoreOfflineSale` needs to take that back, or null
 * when the server had the sale already.
 */
export async function discardOfflineSale({ key }: OfflineSale): Promise<QueuedSale | null> {
  const discarded = await getSyncStore().find(key);
  await getSyncStore().change(key, () => null);
  await refreshOfflineSales();
  return discarded;
}

/** The sale goes on where it was. What the server got of it meanwhile is not sent twice. */
export async function restoreOfflineSale(discarded: QueuedSale) {
  // Its order's name may say no more that it is paid.
  await getSyncStore().enqueue({ ...discarded, nameBefore: undefined });
  await refreshOfflineSales();
}

/** A queue that can't be read now is read again at the next turn. */
const refreshQuietly = () => void refreshOfflineSales().catch(() => undefined);

function keepRefreshing() {
  const timer = setInterval(() => {
    if (appState.isActive()) refreshQuietly();
  }, REFRESH_MS);
  const stopListening = appState.subscribe((isActive) => {
    if (isActive) refreshQuietly();
  });
  return () => {
    clearInterval(timer);
    stopListening();
  };
}
