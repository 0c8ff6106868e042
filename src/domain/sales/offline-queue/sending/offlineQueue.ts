import { create } from 'zustand';
import { shallow } from 'zustand/shallow';
import { apiClient, BRANCH_HEADER, getApiBaseUrl } from '@/core/api/apiClient';
import { isServiceReachable } from '@/core/api/isServiceReachable';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { setBetweenSales } from '@/core/session/signOut';
import { tokenStore } from '@/core/session/tokenStore';
import type { CurrentUser } from '@/core/session/types';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';
import { network } from '@/platform/network';
import { tellOfMovedCash } from '../fitting/tellOfMovedCash';
import { KeyValueSyncStore } from '../storage/keyValueSyncStore';
import { getSyncStore, setSyncStore } from '../storage/syncStore';
import {
  type FlushContext,
  flushSyncQueue,
  type InWhoseName,
  timeUntilNextPass,
} from './flushSyncQueue';

/*
 * The sales made without a network, and their way to the server. What this queue promises:
 *
 * 1. A sale is on the device before anything is sent.
 * 2. One pass at a time, over all windows of the app. What people have just decided about goes before the rest.
 * 3. A repeat is harmless.
 * 4. An unsent sale never disappears by itself.
 * 5. It goes out without anybody's help, or says why it can't.
 *
 * Its folders, each of which knows only those before it:
 *
 *   storage       a sale as the device keeps it, until the server has all of it
 *   kitchen       what the cooks have on paper already, and what they are told when it arrives
 *   why-it-waits  what keeps a sale on the device, and whether that passes or people have to decide
 *   fitting       what has become of its dishes, prices, table and till since it was made
 *   sending       when sales go out, and in which steps
 *   decisions     what people see of unsent sales, and can do about them
 */

const FIRST_PAUSE_MS = 5000;
const LONGEST_PAUSE_MS = 60_000;
/** Whatever a server or a gate before it says. */
const LONGEST_QUIET_MS = 600_000;
/** After that, a sale is better off in the queue. */
const CHECK_LIMIT_MS = 3000;

type Line = {
  /** Null until the network has been heard of. */
  isUp: boolean | null;
  /** The network is up, and the service left the last request of a sale without an answer. */
  isServiceDown: boolean;
};

const useLine = create<Line>(() => ({ isUp: null, isServiceDown: false }));
const isLineUp = () => useLine.getState().isUp !== false;
const isAnswered = ({ isUp, isServiceDown }: Line) => isUp !== false && !isServiceDown;

/** Whether a checkout may count on the server. True until the network has been heard of. */
export const isOnline = () => isAnswered(useLine.getState());
export const useIsOnline = () => useLine(isAnswered);

/** The sales that the present user was not allowed to send, or that found no open till. */
const refused = new Set<string>();
/** Whether the next pass tries them again. The one that is running may still add some. */
let triesRefused = false;
/** What a manager has allowed, by sale. */
const approvals = new Map<string, string>();
/** How many passes in a row found no working server. */
let vainPasses = 0;
/** Whether the server wants to be left alone, for as long as the timer runs. */
let isQuiet = false;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Called once at start-up. From then on sales leave the device whenever they can. */
export function startOfflineQueue() {
  setSyncStore(new KeyValueSyncStore(flushInBackground));
  setBetweenSales(afterSale);

  network.subscribe(({ isConnected, isInternetReachable }) => {
    const { isUp: wasUp } = useLine.getState();
    const isUp = isConnected === true && isInternetReachable !== false;
    useLine.setState({ isUp });
    if (isUp && !wasUp) flushInBackground();
  });
  appState.subscribe((isActive) => {
    if (isActive) flushInBackground();
  });
  useCurrentUserStore.subscribe((state, previous) => {
    if (!shallow(senderOf(state), senderOf(previous))) goOnAnew();
  });
  useSessionStore.subscribe(({ activeSession }, previous) => {
    if (activeSession && activeSession.id !== previous.activeSession?.id) goOnAnew();
  });
}

/** Somebody else has the device, or another till. */
function goOnAnew() {
  tellOfMovedCash();
  tryRefused();
}

/**
 * For whoever hears that a till may have opened, as many devices do at once: a service that wants to be left alone still
 * is.
 */
export function tryRefused() {
  triesRefused = true;
  flushInBackground();
}

const senderOf = ({ user, activeBranchId, permissions }: CurrentUser) => [
  user?.tenantId,
  user?.id,
  activeBranchId,
  permissions,
];

const PASS = 'kova-sync-pass';
const DECISION = 'kova-sync-decision';
let next: Promise<boolean> | null = null;

/** Sends what is due, after the pass that may be running. Those who ask meanwhile share the next one. */
function requestPass(): Promise<boolean> {
  next ??= keyValueStore.exclusively(PASS, () => {
    next = null;
    return runPass();
  });
  return next;
}

/** For work during which the server's books must not change by what this device sends. */
export const withoutSending = <Result>(work: () => Promise<Result>): Promise<Result> =>
  keyValueStore.exclusively(PASS, work);

/** The pass that is running ends with the sale it is at, and the rest follows after the work. */
const betweenSales = (work: () => Promise<void>) =>
  keyValueStore.exclusively(DECISION, () => withoutSending(work));

/** For whoever signs out. Without the line or the service no sale ends, and people were told that all of them stay here. */
async function afterSale(leave: () => Promise<void>) {
  if (!isOnline()) await checkService();
  await (isOnline() ? betweenSales(leave) : leave());
}

/** For whoever asks for it: tries even what the server or its own rules had put off. */
export async function flushOffline(): Promise<void> {
  tryAll();
  // Those who close a till wait for all of its money.
  while (await requestPass()) await keyValueStore.exclusively(DECISION, async () => {});
}

/** For sales that people decide about: their guests stand there, and may be behind a whole evening's. */
export const flushDecided = (saleIds: readonly string[], decide: () => Promise<void>) =>
  betweenSales(async () => {
    await decide();
    tryAll();
    // A silent service would keep them waiting for a minute. It gets these sales with the rest.
    if (!isOnline()) await checkService();
    if (isOnline()) await runPass(new Set(saleIds));
  });

/** With a manager's approvals for what the service refuses, by sale. */
export function noteApprovals(given: ReadonlyMap<string, string>) {
  for (const [saleId, approvalToken] of given) approvals.set(saleId, approvalToken);
}

function tryAll() {
  triesRefused = true;
  isQuiet = false;
}

/** For whoever only gives the occasion. The sales stay queued, whatever goes wrong. */
export const flushInBackground = () => void requestPass().catch(() => undefined);

/**
 * For a sale that had no answer: until the service gives one, nobody waits for it again. The next pass
 * finds out, so whoever calls this has to ask for one.
 */
export const noteServiceDown = () => useLine.setState({ isServiceDown: true });

/** For whoever can't queue what had no answer, or lost the service otherwise: the next sale has to know. */
export async function checkService(limitMs = CHECK_LIMIT_MS) {
  if (!isLineUp()) return;
  const isAnswering = await isServiceReachable(limitMs);
  useLine.setState({ isServiceDown: !isAnswering });
  if (!isAnswering) flushInBackground();
}

/** Answers whether it has left something to be sent after what people have decided. */
async function runPass(only: ReadonlySet<string> | null = null): Promise<boolean> {
  if (isQuiet) return false;
  if (triesRefused) refused.clear();
  triesRefused = false;
  clearTimeout(timer);
  let hasMadeWay = false;
  async function makesWay() {
    hasMadeWay = only === null && (await keyValueStore.isRunning(DECISION));
    return hasMadeWay;
  }
  // For a device that doesn't answer, and can't tell whether anything waits.
  let pause: number | null = LONGEST_PAUSE_MS;
  try {
    pause = await sendAndPlan({ only, makesWay });
  } finally {
    if (pause !== null) timer = setTimeout(endPause, pause);
  }
  return hasMadeWay;
}

function endPause() {
  isQuiet = false;
  flushInBackground();
}

/** Answers after how long to come again; null when nothing waits for that. */
async function sendAndPlan(
  turn: Required<Pick<FlushContext, 'only' | 'makesWay'>>,
): Promise<number | null> {
  // The line, a sign-in or a branch will give the next occasion.
  if (!isLineUp() || getTenantId() === null) return null;
  const store = getSyncStore();
  const context = { store, request, isOnline: isLineUp, getTenantId, refused, approvals, ...turn };
  const { isInVain, pauseMs, hasSent } = await flushSyncQueue(context);
  // The stock is read as soon as the line is back, and then still has what was sold without it.
  if (hasSent) refresh(queryClient, availabilityKeys.all);
  isQuiet = pauseMs > 0;
  if (isQuiet) return Math.min(pauseMs, LONGEST_QUIET_MS);
  const isUnanswered = isInVain || (await isStillDown());
  vainPasses = isUnanswered ? vainPasses + 1 : 0;
  const shortest = Math.min(FIRST_PAUSE_MS * 2 ** vainPasses, LONGEST_PAUSE_MS);
  if (isUnanswered) return shortest;
  const untilDue = await timeUntilNextPass(context);
  // The rest has waited for these few.
  return untilDue === null || turn.only ? untilDue : Math.max(untilDue, shortest);
}

/** Where no sale was sent that could tell, the service itself is asked. */
async function isStillDown(): Promise<boolean> {
  if (!useLine.getState().isServiceDown) return false;
  const isStillDown = !(await isServiceReachable());
  useLine.setState({ isServiceDown: isStillDown });
  return isStillDown;
}

/** Whose sales may be sent: nobody's before the API is set up, nor before a branch is chosen. */
function getTenantId(): string | null {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const isReady = getApiBaseUrl() && tokenStore.getAccessToken() && activeBranchId;
  return (isReady && user?.tenantId) || null;
}

/** An answer without a readable body is an empty one. */
export async function request(
  endpoint: string,
  method: string,
  json?: unknown,
  { branchId, approvalToken }: InWhoseName = {},
): Promise<unknown> {
  const headers = {
    ...(branchId && { [BRANCH_HEADER]: branchId }),
    ...(approvalToken && { 'X-Approval-Token': approvalToken }),
  };
  const response = await apiClient(endpoint, { method, json, headers }).catch((error) => {
    // Stumbling over one order tells nothing about the others.
    if (isServiceDown(error)) noteServiceDown();
    else if (!mayBeDone(error)) useLine.setState({ isServiceDown: false });
    throw error;
  });
  useLine.setState({ isServiceDown: false });
  return response.json<unknown>().catch(() => ({}));
}
