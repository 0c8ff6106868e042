import { CancelledError, type QueryClient, type QueryState } from '@tanstack/react-query';
import { withinLimit } from '@/core/api/timeLimit';
import { traffic } from '@/core/api/traffic';
import { touches } from '@/core/device/touches';
import { isServiceDown, isTurnedAway } from '@/core/errors/failedWrite';
import { checkService, isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { appState } from '@/platform/appState';
import { type Reading, readingsToSell } from './readingsToSell';

/** A browser has six lines to a service, and people need the others. */
const AT_ONCE = 2;
/** A line that hangs for longer is given back. */
const LIMIT_MS = 4000;
const PAGES_LIMIT_MS = 60_000;
/** So long after a tap the next one may come. */
const REST_MS = 1000;
const LOOK_MS = 250;
const PAUSE_MS = 30_000;
/** Nobody tells a till of new products. */
const FRESH_MS = 30 * 60_000;
/** Whoever sells without a network may do so by options that are as old as the rest of a kept menu. */
const OPTION_FRESH_MS = 12 * 60 * 60_000;
/** Of sizes at their general prices, which may be others here. */
const UNPRICED_REST_MS = 60_000;

type Plan = {
  /** Whoever only looks into a branch needs none. The terminal reads its products by itself. */
  leavesMenu?: boolean;
};

/**
 * Brings what a till needs to sell everything before the service goes silent, in moments in which nobody
 * waits for it, and keeps that fresh until the signal.
 */
export async function readAhead(
  client: QueryClient,
  branchId: string,
  signal: AbortSignal,
  { leavesMenu = false }: Plan = {},
) {
  const pause = (milliseconds: number) =>
    withinLimit(new Promise(() => undefined), { milliseconds, signal }).catch(() => undefined);
  let running = 0;
  const isQuiet = () =>
    appState.isActive() && isOnline() && traffic.isFree(running) && touches.restingFor() >= REST_MS;

  async function readAll(queue: Iterable<Reading>) {
    for (const reading of queue) {
      while (!signal.aborted && !isQuiet()) await pause(LOOK_MS);
      if (signal.aborted) return;
      if (!isDue(client, reading)) continue;
      running++;
      await readOne(client, reading).finally(() => running--);
    }
  }

  while (!signal.aborted) {
    const due = readingsToSell(client, branchId)
      .filter(({ hasPages, isOption }) => !leavesMenu || !(hasPages || isOption))
      .filter((reading) => isDue(client, reading));
    const isKnown = ({ queryKey }: Reading) => client.getQueryData(queryKey) !== undefined;
    // What is old can still be sold.
    const queue = [...due.filter((one) => !isKnown(one)), ...due.filter(isKnown)].values();
    const ends = await Promise.allSettled(Array.from({ length: AT_ONCE }, () => readAll(queue)));
    const isSilent = ends.some(({ status }) => status === 'rejected');
    if (isSilent) await checkService();
    // What was read may name more. People get their turn in any case.
    await pause(isSilent || due.length === 0 ? PAUSE_MS : LOOK_MS);
  }
}

function isDue(client: QueryClient, { queryKey, isFollowed, isOption }: Reading): boolean {
  const state: QueryState | undefined = client.getQueryState(queryKey);
  if (!state) return true;
  const { data, dataUpdatedAt, errorUpdatedAt, isInvalidated } = state;
  // What was refused may be allowed later.
  const isRefused = state.status === 'error';
  const age = Date.now() - (isRefused ? errorUpdatedAt : dataUpdatedAt);
  // Below zero, the device's clock was set back.
  const isUnpriced = data !== undefined && dataUpdatedAt === 0;
  const freshMs = isOption && !isRefused ? OPTION_FRESH_MS : FRESH_MS;
  const isOld = age < 0 || age > (isUnpriced ? UNPRICED_REST_MS : freshMs);
  const isOutdated = isInvalidated && !isFollowed;
  return isOld || (!isRefused && (isOutdated || data === undefined));
}

/** Fails only where the service doesn't do its work. */
async function readOne(client: QueryClient, { queryKey, read, hasPages }: Reading) {
  // A screen may wait for it by now.
  const cancel = () => void client.cancelQueries({ queryKey, exact: true, type: 'inactive' });
  try {
    await withinLimit(read(), { milliseconds: hasPages ? PAGES_LIMIT_MS : LIMIT_MS, cancel });
  } catch (error) {
    const isOutage = isServiceDown(error) || isTurnedAway(error);
    if (isOutage && !(error instanceof CancelledError)) throw error;
  }
}
