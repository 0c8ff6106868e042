import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { refusalOf } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import { withMissing } from '../fitting/withoutRefused';
import { belongsTo, FRESH, MAX_RETRIES, type QueuedSale, UNDECIDED } from '../storage/queuedSale';
import type { SyncStore } from '../storage/syncStore';
import { createBranchReader } from '../why-it-waits/branchRules';
import { refuseOtherDay } from '../why-it-waits/refuseOtherDay';
import { refuseOthersMoney } from '../why-it-waits/refuseOthersMoney';
import { isUnpaidOrder } from '../why-it-waits/unpaidOrder';
import { wholeSale } from '../why-it-waits/wholeSale';
import { whyItIsHeldUp } from '../why-it-waits/whyItIsHeldUp';
import { whyItFailed, whyItStumbles, whyItWaits } from '../why-it-waits/whyItWaits';
import { markAsPaid } from './paidMark';
import { sendSale } from './sendSale';

const FIRST_PAUSE_MS = 5000;
/** After the first times that the service stumbles over a sale, and after each of the others. */
const STUMBLE_PAUSES_MS = [5000, 10_000];
const STUMBLE_PAUSE_MS = 60_000;
/** After so many requests in a row without any answer, the line counts as dead. */
const SILENCE_LIMIT = 3;
/** For what may last all day, with many sales that wait for it. */
const LONGEST_PAUSE_MS = 5 * 60_000;
/** The next attempt may fare better. */
const NO_REASON = { error: null, obstacle: undefined };

export type InWhoseName = {
  /** Without the branch that sold, the present one counts. */
  branchId?: string;
  /** What a manager has allowed for this sale. */
  approvalToken?: string;
};

export type FlushContext = {
  store: SyncStore;
  request: (...call: [...Parameters<SendRequest>, name?: InWhoseName]) => Promise<unknown>;
  /** The business in whose name requests go out at this moment; null while there is none. */
  getTenantId: () => string | null;
  isOnline?: () => boolean;
  now?: () => number;
  /** The sales that wait for somebody else, who may send them, or for an open till. */
  refused?: Set<string>;
  /** A manager's approvals, by sale. Each counts once, and never reaches the device. */
  approvals?: Map<string, string>;
  /** Sends only these sales, and what their tables must get before them. */
  only?: ReadonlySet<string> | null;
  /** Asked before each sale and each repeat, which then wait for the next pass. */
  makesWay?: () => Promise<boolean>;
};

type Pass = Required<FlushContext>;

type PassEnd = {
  /** Whether it found no server that does its work. */
  isInVain: boolean;
  /** How long the server wants to be left alone. */
  pauseMs: number;
  /** Whether the server has all of a sale now that waited here. */
  hasSent: boolean;
};

/** Sends what is due, each sale to its end before the next one. */
export async function flushSyncQueue(context: FlushContext): Promise<PassEnd> {
  const pass = passOf(context);
  const { store, getTenantId, isOnline, now, refused, approvals, only } = pass;
  const tenantId = getTenantId();
  const isOver = () => getTenantId() !== tenantId || !isOnline();
  const open = await openSales(pass);
  const wanted = only ? withThoseBefore(only, open) : [...open.values()].sort(byTurn);
  // Somebody waits for those few, whatever pause stands before them.
  const isDue = (sale: QueuedSale) => only !== null || timeUntilDue(sale, now()) === 0;
  const due = wanted.filter((sale) => !refused.has(sale.id) && isDue(sale));
  const branches = createBranchReader();

  let isInVain = true;
  let hasSent = false;
  for (const { id } of due) {
    if (isOver()) break;
    if (await pass.makesWay()) break;
    // As it is now: the cashier may have discarded it.
    const sale = await store.find(id);
    if (!sale || waitsForTable(sale, open, refused)) continue;
    const name = { branchId: sale.branchId, approvalToken: approvals.get(id) };
    const request: SendRequest = async (endpoint, method, body) => {
      const answer = await insist(async () => {
        if (getTenantId() !== tenantId) throw new Error('Another session has begun');
        return pass.request(endpoint, method, body, name);
      }, pass.makesWay);
      isInVain = false;
      return answer;
    };
    try {
      await refuseOthersMoney(request, sale, branches);
      if (isUnpaidOrder(sale)) await refuseOtherDay(request, sale, branches);
      const isNewAndPaid = !sale.orderId && sale.payments.length > 0;
      const rules = isNewAndPaid && sale.branchId && (await branches.rules(request, sale.branchId));
      await sendSale(store, request, rules ? wholeSale(sale, rules, approvals.has(id)) : sale);
      open.delete(id);
      hasSent = true;
    } catch (error) {
      if (isOver()) break;
      const left = await keepRefusal(pass, id, error);
      const { isOutage, pauseMs } = refusalOf(error);
      if (isOutage) return { isInVain, pauseMs, hasSent };
      isInVain = false;
      approvals.delete(id);
      if (left) await tellOthers(store, request, left);
      if (!left || left.needsDecision) open.delete(id);
      else open.set(id, left);
    }
  }
  const paused = [...open.values()].filter(({ id }) => due.every((sale) => sale.id !== id));
  if (hasSent) await endPauses(store, paused);
  return { isInVain: false, pauseMs: 0, hasSent };
}

/** Once the service takes a sale, it may have got over what made it stumble, and the kitchen waits for the others. */
async function endPauses(store: SyncStore, sales: readonly QueuedSale[]) {
  for (const { id, stumbles } of sales) {
    if (stumbles) await store.change(id, (known) => ({ ...known, nextRetryAt: null }));
  }
}

/** Until its payment arrives, the order looks unpaid to everybody else. */
async function tellOthers(store: SyncStore, request: SendRequest, sale: QueuedSale) {
  const { id, orderId, payments, error, obstacle, nameBefore, stumbles } = sale;
  // The next attempt comes within seconds.
  if (stumbles !== undefined && stumbles <= STUMBLE_PAUSES_MS.length) return;
  const isClosed = obstacle === 'closed order' || obstacle === 'paid order';
  const isWaiting = orderId && payments.length > 0 && error !== null && !isClosed;
  if (!isWaiting || nameBefore !== undefined) return;
  const mark = await markAsPaid(request, sale).catch(() => null);
  if (mark) await store.change(id, (known) => ({ ...known, ...mark }));
}

/** On a bad line an answer gets lost now and then. A repeat is harmless, and can wait for what people have decided. */
async function insist(send: () => Promise<unknown>, makesWay: Pass['makesWay']): Promise<unknown> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await send();
    } catch (error) {
      if (refusalOf(error).status !== null || attempt === SILENCE_LIMIT) throw error;
      if (await makesWay()) throw error;
    }
  }
}

/** Milliseconds until the next pass has something to do; null when nothing waits for one. */
export async function timeUntilNextPass(context: FlushContext): Promise<number | null> {
  const pass = passOf(context);
  const waiting = [...(await openSales(pass)).values()].filter(({ id }) => !pass.refused.has(id));
  if (waiting.length === 0) return null;
  return Math.min(...waiting.map((sale) => timeUntilDue(sale, pass.now())));
}

const passOf = (context: FlushContext): Pass => ({
  isOnline: () => true,
  now: serviceNow,
  refused: new Set(),
  approvals: new Map(),
  only: null,
  makesWay: async () => false,
  ...context,
});

/** Those that can be sent without the cashier's help, oldest first. */
async function openSales({ store, getTenantId }: Pass): Promise<Map<string, QueuedSale>> {
  const tenantId = getTenantId();
  if (tenantId === null) return new Map();
  const sales = (await store.all()).filter(
    (sale) => belongsTo(tenantId, sale) && !sale.needsDecision,
  );
  return new Map(sales.map((sale) => [sale.id, sale]));
}

/** A pause longer than any that is given means that the device's clock was wrong. */
function timeUntilDue({ nextRetryAt }: QueuedSale, time: number): number {
  const pause = Date.parse(nextRetryAt ?? '') - time;
  return pause > 0 && pause <= LONGEST_PAUSE_MS ? pause : 0;
}

/** One sale that never gets an answer must not stand before all others at every pass. */
const byTurn = (a: QueuedSale, b: QueuedSale) =>
  Date.parse(a.postponedAt ?? a.createdAt) - Date.parse(b.postponedAt ?? b.createdAt);

/** The server seats one order at a table, so the next sale there follows when this one is paid. */
function waitsForTable(sale: QueuedSale, open: Map<string, QueuedSale>, refused: Set<string>) {
  const [first] = atTableOf(sale, open);
  if (!first || first.id === sale.id) return false;
  if (refused.has(first.id)) refused.add(sale.id);
  return true;
}

/** Those whose turn it is at the table of a sale, itself among them. */
function atTableOf(sale: QueuedSale, open: Map<string, QueuedSale>): QueuedSale[] {
  const tableId = sale.order?.tableId;
  if (!tableId) return [];
  // What is paid later joins the account of those before it, whatever that still waits for.
  const isJoined = ({ orderId }: QueuedSale) => orderId !== undefined && isUnpaidOrder(sale);
  return [...open.values()].filter(
    (other) => other.order?.tableId === tableId && !isPutOff(other) && !isJoined(other),
  );
}

/** Oldest first, as their tables take them. */
function withThoseBefore(ids: ReadonlySet<string>, open: Map<string, QueuedSale>): QueuedSale[] {
  const wanted = new Set(ids);
  const sales = [...open.values()];
  // What stands before a sale may wait for an older one itself.
  for (const sale of [...sales].reverse()) {
    if (!wanted.has(sale.id)) continue;
    const there = atTableOf(sale, open);
    const before = there.slice(0, Math.max(there.indexOf(sale), 0));
    for (const { id } of before) wanted.add(id);
  }
  return sales.filter(({ id }) => wanted.has(id));
}

/** Its order is refused for now, perhaps until tomorrow's breakfast, and keeps no table until then. */
const isPutOff = ({ orderId, error }: QueuedSale) => orderId === undefined && error !== null;

/** Counts as an attempt only what says something about the sale itself. */
function keepRefusal({ store, now, refused }: Pass, id: string, error: unknown) {
  const { isOutage, isFinal } = refusalOf(error);
  const after = (pause: number) => new Date(now() + pause).toISOString();
  return store.change(id, (sale) => {
    if (isOutage) return { ...sale, postponedAt: after(0) };
    const [payment, ...others] = sale.payments;
    // One payment that is refused must not keep the others from the server.
    const known = { ...sale, payments: payment ? [...others, payment] : [] };
    if (mayBeDone(error)) {
      const { stumbles = 0 } = sale;
      const pause = STUMBLE_PAUSES_MS[stumbles] ?? STUMBLE_PAUSE_MS;
      const stumbled = { ...known, stumbles: stumbles + 1, nextRetryAt: after(pause) };
      return { ...stumbled, ...whyItStumbles(stumbled) };
    }
    const judged = { ...known, stumbles: undefined };
    const wait = isUnpaidOrder(sale) ? whyItIsHeldUp(sale, error) : whyItWaits(sale, error);
    if (wait) {
      const { isPassing, needsDecision, ...reason } = wait;
      if (needsDecision) return withMissing({ ...judged, ...FRESH, ...reason, ...UNDECIDED });
      if (!isPassing) refused.add(id);
      return { ...judged, ...reason, ...(isPassing && { nextRetryAt: after(LONGEST_PAUSE_MS) }) };
    }
    const retries = sale.retries + 1;
    if (isFinal || retries >= MAX_RETRIES) {
      return { ...judged, ...whyItFailed(sale, error), ...UNDECIDED };
    }
    return {
      ...judged,
      ...NO_REASON,
      retries,
      nextRetryAt: after(FIRST_PAUSE_MS * 2 ** sale.retries),
    };
  });
}
