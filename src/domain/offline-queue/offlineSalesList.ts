import { appState } from '@/platform/appState';
import { flushOffline } from './offlineQueue';
import { groupOfflineSales, type OfflineSale } from './offlineSales';
import { discardSyncItems, resetSyncItems } from './syncQueue';
import { getSyncStore, hasSyncStore } from './syncStore';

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
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    stopRefreshing?.();
    stopRefreshing = null;
  };
}

export async function refreshOfflineSales(): Promise<void> {
  if (!hasSyncStore()) return;
  const grouped = groupOfflineSales(await getSyncStore().all());
  const next = grouped.map(({ status, itemIds }) => `${status}:${itemIds.join(',')}`).join('|');
  if (next === signature) return;
  signature = next;
  sales = grouped;
  for (const listener of listeners) listener();
}

/** Sends what is due. Failed sales wait for a retry of their own. */
export async function retryAllOfflineSales() {
  await flushOffline();
  await refreshOfflineSales();
}

export async function retryOfflineSale({ itemIds }: OfflineSale) {
  await resetSyncItems(getSyncStore(), itemIds);
  await retryAllOfflineSales();
}

export async function discardOfflineSale({ itemIds }: OfflineSale) {
  await discardSyncItems(getSyncStore(), itemIds);
  await refreshOfflineSales();
}

function keepRefreshing() {
  // A queue that can't be read now is read again at the next turn.
  const refresh = () => void refreshOfflineSales().catch(() => undefined);
  refresh();
  const timer = setInterval(() => {
    if (appState.isActive()) refresh();
  }, REFRESH_MS);
  const stopListening = appState.subscribe((isActive) => {
    if (isActive) refresh();
  });
  return () => {
    clearInterval(timer);
    stopListening();
  };
}
