import { dehydrate, hashKey, type Query, type QueryClient } from '@tanstack/react-query';
import { onClockSet, steadyNow } from '@/core/dates/deviceClock';
import { hasServiceTold, serviceNow } from '@/core/dates/serviceClock';
import { touches } from '@/core/device/touches';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';
import { isOutOfRoom, onGivenUp } from '@/platform/keyValueStore/makeRoom';
import {
  forgetBranchCatalogs,
  isOfOneBranch,
  type Kept,
  keepForBranch,
  lastLeft,
  showKept,
} from './branchCatalogs';
import { LEFT_BRANCH, OPTIONS, SHELVES, type Shelf, shelfOf } from './catalogShelves';

const RECORD_VERSION = 1;
const MAX_AGE_MS = 24 * 60 * 60_000;
/** Even where nothing has changed, or a quiet day would make it too old. */
const RENEW_MS = 60 * 60_000;
/** A device full of unsent sales has no room with the next change either. They may be sent by then. */
const FULL_REST_MS = 5 * 60_000;
/** After so long without a touch, people look or talk. */
const REST_MS = 1000;
/** Of all records together: some browsers have room for five million characters, which the unsent sales need, too. */
const ROOM = 3_500_000;
/** The longer a record, the longer a cheap tablet stands still for it, and the more changes it joins. */
const CHARACTERS_PER_MS = 50;

const CHANGES: ReadonlySet<string> = new Set(['added', 'updated', 'removed']);

/** So that screens can show it at once and offline. */
type CatalogRecord = {
  v: typeof RECORD_VERSION;
  /** When it was written, in milliseconds since the epoch. */
  t: number;
  tenantId: string;
  /** Whose prices these are. The agreed form of the record names none: its device goes on selling where it is. */
  branchId?: string | null;
  state: { queries: Kept[] };
};

/** The answers that the device's records hold. */
const kept = new WeakMap<Query, unknown>();

const writeTimers = new Map<Shelf, ReturnType<typeof setTimeout>>();

/** What the device has a record of, of the branch that it left last. */
let keptOfLeft: readonly Kept[] | undefined;

/** How far the latest date of a record was ahead of `steadyNow` when it was found. */
let foundAhead = Number.NEGATIVE_INFINITY;
/** Those whose records the device's clock calls too old, so that nothing was taken from them. */
const tooOld = new Set<Shelf>();

/**
 * By a clock that was set back, the records would be too old once that is put right. Until the service tells the time,
 * it can't be earlier than those that were there at the start.
 */
function presentDate(): number {
  const known = Math.max(Date.now(), serviceNow());
  return hasServiceTold() ? known : Math.max(known, steadyNow() + foundAhead);
}

/** Whether the device would have a catalogue if its clock were wrong. */
export const hasTooOldCatalog = () => [...tooOld].some(({ fleeting }) => !fleeting);

/** Needs the current user, whose business the records must belong to. */
export async function restoreCatalogCache(cache: QueryClient, shelves = SHELVES): Promise<void> {
  // The clock may be set before the branch that was just left is written.
  const isLeftKept = keptOfLeft === lastLeft().queries;
  const restored = await Promise.all(shelves.map((shelf) => restore(cache, shelf)));
  if (restored.some((hasOthers) => hasOthers)) await sortOut(cache);
  else if (isLeftKept) keptOfLeft = lastLeft().queries;
}

/**
 * All at once, or a till that starts without a network would have nothing to sell the next time: a record loses what
 * belongs into another one when it is written again. The first once held the products, too, and after a change of
 * branch each still holds what the branch before sells.
 */
async function sortOut(cache: QueryClient) {
  keptOfLeft = lastLeft().queries;
  await writeRecord(cache, LEFT_BRANCH).catch(() => {});
  for (const shelf of SHELVES) {
    if (!isAnyOn(cache, shelf)) continue;
    // A whole menu takes a cheap phone long enough once.
    clearTimeout(writeTimers.get(shelf));
    writeTimers.delete(shelf);
    await writeRecord(cache, shelf).catch(() => {});
  }
}

const isAnyOn = (cache: QueryClient, shelf: Shelf) =>
  cache
    .getQueryCache()
    .getAll()
    .some((query) => shelfOf(query) === shelf);

/**
 * Shown at once, and read again: what changed just before the app was closed may not be in it. Options would be a
 * request for each dish, and are read again when somebody opens theirs.
 */
const isOutdated = (shelf: Shelf) => shelf !== OPTIONS && !shelf.fleeting;

/** Answers whether the record holds what belongs into another one by now. */
async function restore(cache: QueryClient, shelf: Shelf): Promise<boolean> {
  const { key, fleeting } = shelf;
  let hasOthers = false;
  try {
    const text = await keyValueStore.getItem(key);
    if (!text) return false;
    const record: CatalogRecord = JSON.parse(text);
    if (!isOurs(record)) return false;
    const now = Date.now();
    if (now - record.t > MAX_AGE_MS) {
      tooOld.add(shelf);
      return false;
    }
    tooOld.delete(shelf);
    foundAhead = Math.max(foundAhead, record.t - steadyNow());
    const oldest = fleeting ? now - fleeting.goodForMs : 0;
    const queries = record.state.queries
      .filter(({ state }) => state.dataUpdatedAt >= oldest)
      .map(({ state, ...query }) => {
        // On a clock that begins years back, it is from the future: a till goes on selling from it, but not by its menu.
        const isUndated = !fleeting && state.dataUpdatedAt > now;
        const dataUpdatedAt = isUndated ? now - MAX_AGE_MS : state.dataUpdatedAt;
        const isInvalidated = state.isInvalidated || isOutdated(shelf);
        return { ...query, state: { ...state, dataUpdatedAt, isInvalidated } };
      });
    const { branchId = currentBranchId() } = record;
    const isElsewhere = (query: Kept) => branchId !== currentBranchId() && isOfOneBranch(query);
    showKept(
      cache,
      queries.filter((query) => !isElsewhere(query)),
    );
    if (branchId) keepForBranch(branchId, queries.filter(isElsewhere));
    shelf.size = text.length;
    shelf.length = text.length;
    shelf.writtenAt = steadyNow() - (presentDate() - record.t);
    for (const one of queries) {
      if ((isElsewhere(one) ? LEFT_BRANCH : shelfOf(one)) !== shelf) hasOthers = true;
      const query = cache.getQueryCache().get(hashKey(one.queryKey));
      if (query && !isElsewhere(one)) kept.set(query, query.state.data);
    }
  } catch {
    // The catalogue comes from the server then.
  }
  return hasOthers;
}

/** Keeps the device's records in step with the cache. Answers the function that stops it. */
export function startCatalogPersist(cache: QueryClient): () => void {
  const stopMissing = onGivenUp((key) => {
    const shelf = SHELVES.find((one) => one.key === key);
    if (!shelf?.size) return;
    shelf.size = 0;
    writeOnceThereIsRoom(cache, shelf);
  });
  // People put the clock right in the device's settings, while the app waits behind them.
  const stopLooking = onClockSet(() => void restoreCatalogCache(cache, [...tooOld]));
  const stopFollowing = cache.getQueryCache().subscribe(({ type, query }) => {
    const shelf = CHANGES.has(type) && shelfOf(query);
    if (!shelf || writeTimers.has(shelf)) return;
    // Read again, the same answer is the same object.
    const isKept = type === 'updated' && kept.get(query) === query.state.data;
    const renewMs = shelf.fleeting?.renewMs ?? RENEW_MS;
    if (isKept && steadyNow() - shelf.writtenAt < renewMs) return;
    writeIn(Math.max(shelf.delayMs, shelf.length / CHARACTERS_PER_MS), cache, shelf);
  });
  return () => {
    stopMissing();
    stopLooking();
    stopFollowing();
  };
}

function writeOnceThereIsRoom(cache: QueryClient, shelf: Shelf) {
  // In the background the time passes without a writing, and the next change has to bring it.
  shelf.writtenAt = Number.NEGATIVE_INFINITY;
  if (!writeTimers.has(shelf)) writeIn(FULL_REST_MS, cache, shelf);
}

function writeIn(milliseconds: number, cache: QueryClient, shelf: Shelf) {
  const timer = setTimeout(() => {
    // It takes a slow device long enough to keep the next tap waiting.
    if (touches.restingFor() < REST_MS) return writeIn(REST_MS, cache, shelf);
    writeTimers.delete(shelf);
    if (appState.isActive()) write(cache, shelf).catch(() => {});
  }, milliseconds);
  writeTimers.set(shelf, timer);
}

async function write(cache: QueryClient, shelf: Shelf) {
  const isSortedOut = keptOfLeft !== lastLeft().queries;
  if (isSortedOut) await sortOut(cache);
  if (!isSortedOut || !isAnyOn(cache, shelf)) await writeRecord(cache, shelf);
}

export function clearCatalogCache() {
  for (const timer of writeTimers.values()) clearTimeout(timer);
  writeTimers.clear();
  foundAhead = Number.NEGATIVE_INFINITY;
  tooOld.clear();
  keptOfLeft = undefined;
  forgetBranchCatalogs();
  for (const shelf of SHELVES) {
    Object.assign(shelf, { length: 0, size: 0, leftOut: undefined });
    keyValueStore.removeItem(shelf.key).catch(() => {});
  }
}

const currentTenantId = () => useCurrentUserStore.getState().user?.tenantId;
const currentBranchId = () => useCurrentUserStore.getState().activeBranchId;

const isOurs = ({ v, t, tenantId }: CatalogRecord) =>
  v === RECORD_VERSION && t > 0 && Boolean(tenantId) && tenantId === currentTenantId();

async function writeRecord(cache: QueryClient, shelf: Shelf) {
  const tenantId = currentTenantId();
  if (!tenantId) return;
  const held: [Query, unknown][] = [];
  const { queries } = dehydrate(cache, {
    shouldDehydrateQuery(query) {
      const isWanted = shelfOf(query) === shelf;
      if (isWanted) held.push([query, query.state.data]);
      return isWanted;
    },
    shouldDehydrateMutation: () => false,
  });
  const elsewhere = shelf === LEFT_BRANCH ? lastLeft() : undefined;
  const answers = elsewhere?.queries ? [...elsewhere.queries].sort(byPlace) : queries;
  const before = SHELVES.slice(0, SHELVES.indexOf(shelf));
  const room = before.reduce((left, { size }) => left - size, ROOM);
  const texts = answers.map(textOf);
  shelf.length = 0;
  let size = 0;
  const fitting = texts.filter(({ length }) => {
    shelf.length += length;
    if (shelf.length <= room) size = shelf.length;
    return shelf.length <= room;
  });
  const branchId = elsewhere?.branchId ?? currentBranchId();
  const head = JSON.stringify({ v: RECORD_VERSION, t: presentDate(), tenantId, branchId });
  const record = `${head.slice(0, -1)},"state":{"queries":[${fitting}]}}`;
  try {
    await keyValueStore.setItem(shelf.key, record);
  } catch (error) {
    if (isOutOfRoom(error)) writeOnceThereIsRoom(cache, shelf);
    return;
  }
  for (const [query, data] of held) kept.set(query, data);
  shelf.writtenAt = steadyNow();
  shelf.size = size;
  shelf.leftOut = texts[fitting.length]?.length;
  makeThemFit(cache, shelf);
  renewOthers(cache);
}

/** Options are read again twice a day only, and have to last through the next morning, as the products do. */
function renewOthers(cache: QueryClient) {
  for (const shelf of SHELVES) {
    const isOld = shelf.size > 0 && steadyNow() - shelf.writtenAt >= RENEW_MS;
    if (isOld && !shelf.fleeting && !writeTimers.has(shelf)) writeIn(shelf.delayMs, cache, shelf);
  }
}

/**
 * Those after one that has grown take the room of the unsent sales, until they are written with what is left. After one
 * that has shrunk there may be room for what they had to leave out.
 */
function makeThemFit(cache: QueryClient, changed: Shelf) {
  let left = ROOM;
  for (const [place, shelf] of SHELVES.entries()) {
    left -= shelf.size;
    const isTooLong = left < 0 && shelf.size > 0;
    const isTooShort = shelf.leftOut !== undefined && shelf.leftOut <= left;
    if (place <= SHELVES.indexOf(changed) || writeTimers.has(shelf)) continue;
    if (isTooLong || isTooShort) writeIn(shelf.delayMs, cache, shelf);
  }
}

/** What a till needs more gets its room first. */
const byPlace = (one: Kept, other: Kept) => placeOf(one) - placeOf(other);
const placeOf = (query: Kept) => SHELVES.indexOf(shelfOf(query) ?? LEFT_BRANCH);

const textOf = ({ queryKey, queryType, state }: Kept) => {
  const { data, dataUpdatedAt, isInvalidated } = state;
  return JSON.stringify({ queryKey, queryType, state: { data, dataUpdatedAt, isInvalidated } });
};
