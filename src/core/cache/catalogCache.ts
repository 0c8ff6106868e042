import {
  type DehydratedState,
  dehydrate,
  hydrate,
  type Query,
  type QueryClient,
} from '@tanstack/react-query';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';

const RECORD_KEY = 'kova:rq-catalog';
const RECORD_VERSION = 1;
const MAX_AGE_MS = 24 * 60 * 60_000;
const WRITE_DELAY_MS = 1500;

const CATALOG_FAMILIES: ReadonlySet<string> = new Set([
  'products',
  'variants',
  'variant-availability',
  'categories',
  'modifier-groups',
  'modifier-options',
  'product-modifier-groups',
  'product-modifier-bundle',
  'bundle-item-groups',
  'bundle-items',
  'product-recipes',
  'menus',
  'menu-plans',
  // Without these, a till that starts without network could not charge, or not by the branch's rules.
  'payment-methods',
  'tax-rates',
  'branches/settings',
]);

const CHANGES: ReadonlySet<string> = new Set(['added', 'updated', 'removed']);

/** The whole catalogue as the device keeps it, so that screens can show it at once and offline. */
type CatalogRecord = {
  v: typeof RECORD_VERSION;
  /** When it was written, in milliseconds since the epoch. */
  t: number;
  tenantId: string;
  state: DehydratedState;
};

let writeTimer: ReturnType<typeof setTimeout> | undefined;

export const isCatalogQuery = ({ state, queryKey }: Pick<Query, 'state' | 'queryKey'>) =>
  state.status === 'success' &&
  [queryKey.slice(0, 1), queryKey.slice(0, 2)].some((key) => CATALOG_FAMILIES.has(key.join('/')));

/** Needs the current user, whose business the record must belong to. */
export async function restoreCatalogCache(cache: QueryClient): Promise<void> {
  try {
    const text = await keyValueStore.getItem(RECORD_KEY);
    if (!text) return;
    const record: CatalogRecord = JSON.parse(text);
    if (!isUsable(record)) return;
    hydrate(cache, record.state);
    // Shown at once, and read again: what changed just before the app was closed may not be in it.
    await cache.invalidateQueries({ predicate: isCatalogQuery, refetchType: 'none' });
  } catch {
    // The catalogue comes from the server then.
  }
}

/** Keeps the device's record in step with the cache. Answers the function that stops it. */
export function startCatalogPersist(cache: QueryClient): () => void {
  return cache.getQueryCache().subscribe(({ type, query }) => {
    if (!CHANGES.has(type) || !isCatalogQuery(query)) return;
    writeTimer ??= setTimeout(() => {
      writeTimer = undefined;
      if (appState.isActive()) writeRecord(cache).catch(() => {});
    }, WRITE_DELAY_MS);
  });
}

export function clearCatalogCache() {
  clearTimeout(writeTimer);
  writeTimer = undefined;
  keyValueStore.removeItem(RECORD_KEY).catch(() => {});
}

const currentTenantId = () => useCurrentUserStore.getState().user?.tenantId;

const isUsable = ({ v, t, tenantId }: CatalogRecord) =>
  v === RECORD_VERSION &&
  Date.now() - t <= MAX_AGE_MS &&
  Boolean(tenantId) &&
  tenantId === currentTenantId();

async function writeRecord(cache: QueryClient) {
  const tenantId = currentTenantId();
  if (!tenantId) return;
  const state = dehydrate(cache, {
    shouldDehydrateQuery: isCatalogQuery,
    shouldDehydrateMutation: () => false,
  });
  const record: CatalogRecord = { v: RECORD_VERSION, t: Date.now(), tenantId, state };
  await keyValueStore.setItem(RECORD_KEY, JSON.stringify(record));
}
