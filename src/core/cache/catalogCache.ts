import {
  type DehydratedState,
  dehydrate,
  hydrate,
  type Query,
  type QueryClient,
} from '@tanstack/react-query';
import { steadyNow } from '@/core/dates/deviceClock';
import { touches } from '@/core/device/touches';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';
import { giveUpFirst } from '@/platform/keyValueStore/makeRoom';
import { OPTION_FAMILIES, scannedCodeKeys, tableKeys } from './queryKeys';

const RECORD_VERSION = 1;
const MAX_AGE_MS = 24 * 60 * 60_000;
/** Even where nothing has changed, or a quiet day would make it too old. */
const RENEW_MS = 60 * 60_000;
/** After so long without a touch, people look or talk. */
const REST_MS = 1000;

/** A part of the catalogue as the device keeps it. */
type Shelf = {
  key: string;
  families: ReadonlySet<string>;
  /** Joins the changes of so many milliseconds. */
  delayMs: number;
  /** In characters: a browser has room for five million, which the unsent sales need, too. */
  room: number;
  writtenAt: number;
  /** Of what changes all day, and is no catalogue: people have to read how old it is. */
  fleeting?: { renewMs: number; goodForMs: number };
};

const SHELVES: readonly Shelf[] = [
  {
    key: 'kova:rq-catalog',
    families: new Set([
      'products',
      'variant-availability',
      'categories',
      'modifier-groups',
      'modifier-options',
      'product-modifier-groups',
      'product-recipes',
      'menus',
      'menu-plans',
      // Without these, a till that starts without network could not charge, or not by the branch's rules.
      'payment-methods',
      'tax-rates',
      'branches/settings',
      // Nor would it know which of its printers has to make what.
      'printer/list',
      'kds/screens',
    ]),
    delayMs: 1500,
    room: Number.POSITIVE_INFINITY,
    writtenAt: 0,
  },
  // A till that starts without network still seats its guests. Their state changes all day long.
  {
    key: 'kova:rq-tables',
    families: new Set([tableKeys.list().join('/')]),
    delayMs: 1500,
    room: Number.POSITIVE_INFINITY,
    writtenAt: 0,
  },
  // As much text as all the rest. It hardly ever changes, while the rest does with every sale.
  {
    key: 'kova:rq-options',
    families: new Set(OPTION_FAMILIES.flat()),
    delayMs: 15_000,
    room: 2_000_000,
    writtenAt: 0,
  },
  // Each code that is scanned for the first time changes it.
  {
    key: 'kova:rq-codes',
    families: new Set(scannedCodeKeys.all),
    delayMs: 15_000,
    room: 500_000,
    writtenAt: 0,
  },
  // A kitchen's screen that starts without network goes on with what its guests wait for.
  {
    key: 'kova:rq-tickets',
    families: new Set(['kds/orders']),
    delayMs: 1000,
    room: 500_000,
    writtenAt: 0,
    // By then they have left.
    fleeting: { renewMs: 60_000, goodForMs: 4 * 60 * 60_000 },
  },
];

// With a full device and no network, a till would rather sell without them than not at all.
giveUpFirst('kova:rq-codes', 'kova:rq-options');

const CHANGES: ReadonlySet<string> = new Set(['added', 'updated', 'removed']);

/** So that screens can show it at once and offline. */
type CatalogRecord = {
  v: typeof RECORD_VERSION;
  /** When it was written, in milliseconds since the epoch. */
  t: number;
  tenantId: string;
  state: DehydratedState;
};

/** The answers that the device's records hold. */
const kept = new WeakMap<Query, unknown>();

const writeTimers = new Map<Shelf, ReturnType<typeof setTimeout>>();

type Known = Pick<Query, 'state' | 'queryKey'>;

/** Also what could not be read again since: without a network there is nothing else to sell from. */
const isOn = ({ families }: Shelf, { state, queryKey }: Known) =>
  state.data !== undefined &&
  [queryKey.slice(0, 1), queryKey.slice(0, 2)].some((key) => families.has(key.join('/')));

export const isCatalogQuery = (query: Known) =>
  SHELVES.some((shelf) => !shelf.fleeting && isOn(shelf, query));

/** Needs the current user, whose business the records must belong to. */
export async function restoreCatalogCache(cache: QueryClient): Promise<void> {
  await Promise.all(SHELVES.map((shelf) => restore(cache, shelf)));
  // Shown at once, and read again: what changed just before the app was closed may not be in it.
  await cache.invalidateQueries({ predicate: isCatalogQuery, refetchType: 'none' });
}

/** This start of the app has asked nobody for it yet. */
const UNREAD = { dataUpdateCount: 0, errorUpdateCount: 0 };

async function restore(cache: QueryClient, { key, fleeting }: Shelf) {
  try {
    const text = await keyValueStore.getItem(key);
    if (!text) return;
    const record: CatalogRecord = JSON.parse(text);
    if (!isUsable(record)) return;
    const now = Date.now();
    const oldest = fleeting ? now - fleeting.goodForMs : 0;
    // On a clock that begins years back, it is from the future: a till goes on selling from it, but not by its menu.
    const isUndated = !fleeting && record.t > now;
    const queries = record.state.queries
      .filter(({ state }) => state.dataUpdatedAt >= oldest)
      .map(({ state, ...query }) => {
        const dataUpdatedAt = isUndated ? now - MAX_AGE_MS : state.dataUpdatedAt;
        return { ...query, state: { ...state, dataUpdatedAt, ...UNREAD } };
      });
    hydrate(cache, { ...record.state, queries });
  } catch {
    // The catalogue comes from the server then.
  }
}

/** Keeps the device's records in step with the cache. Answers the function that stops it. */
export function startCatalogPersist(cache: QueryClient): () => void {
  return cache.getQueryCache().subscribe(({ type, query }) => {
    const shelf = CHANGES.has(type) && SHELVES.find((one) => isOn(one, query));
    if (!shelf || writeTimers.has(shelf)) return;
    // Read again, the same answer is the same object.
    const isKept = type === 'updated' && kept.get(query) === query.state.data;
    const renewMs = shelf.fleeting?.renewMs ?? RENEW_MS;
    if (isKept && steadyNow() - shelf.writtenAt < renewMs) return;
    writeIn(shelf.delayMs, cache, shelf);
  });
}

function writeIn(milliseconds: number, cache: QueryClient, shelf: Shelf) {
  const timer = setTimeout(() => {
    // It takes a slow device long enough to keep the next tap waiting.
    if (touches.restingFor() < REST_MS) return writeIn(REST_MS, cache, shelf);
    writeTimers.delete(shelf);
    if (appState.isActive()) writeRecord(cache, shelf).catch(() => {});
  }, milliseconds);
  writeTimers.set(shelf, timer);
}

export function clearCatalogCache() {
  for (const timer of writeTimers.values()) clearTimeout(timer);
  writeTimers.clear();
  for (const { key } of SHELVES) keyValueStore.removeItem(key).catch(() => {});
}

const currentTenantId = () => useCurrentUserStore.getState().user?.tenantId;

const isUsable = ({ v, t, tenantId }: CatalogRecord) =>
  v === RECORD_VERSION &&
  Date.now() - t <= MAX_AGE_MS &&
  Boolean(tenantId) &&
  tenantId === currentTenantId();

async function writeRecord(cache: QueryClient, shelf: Shelf) {
  const tenantId = currentTenantId();
  if (!tenantId) return;
  const held: [Query, unknown][] = [];
  const { queries } = dehydrate(cache, {
    shouldDehydrateQuery(query) {
      const isWanted = isOn(shelf, query);
      if (isWanted) held.push([query, query.state.data]);
      return isWanted;
    },
    shouldDehydrateMutation: () => false,
  });
  let { room } = shelf;
  const fitting = queries.map(textOf).filter((text) => {
    room -= text.length;
    return room >= 0;
  });
  const head = JSON.stringify({ v: RECORD_VERSION, t: Date.now(), tenantId });
  const record = `${head.slice(0, -1)},"state":{"mutations":[],"queries":[${fitting}]}}`;
  await keyValueStore.setItem(shelf.key, record);
  shelf.writtenAt = steadyNow();
  for (const [query, data] of held) kept.set(query, data);
}

/** That a later reading failed is no part of what is known. */
const textOf = ({ state, ...query }: DehydratedState['queries'][number]) =>
  JSON.stringify({ ...query, state: { ...state, status: 'success', error: null } });
