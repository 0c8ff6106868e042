import { extractErrorMessage } from '@/core/errors/errorMessage';
import { orderLabel } from '@/domain/orders/orderLabels';
import { AlreadyPaid } from '../payments/AlreadyPaid';
import { belongsTo, hasFailed, MAX_RETRIES, type QueuedSale } from './queuedSale';
import { refusalOf } from './refusal';
import { OthersCash, refuseOthersCash } from './refuseOthersCash';
import { sendSale } from './sendSale';
import type { SendRequest } from './serverRecords';
import type { SyncStore } from './syncStore';

const FIRST_PAUSE_MS = 5000;
/** After so many requests in a row without any answer, the line counts as dead. */
const SILENCE_LIMIT = 3;
/** For what may last all day, with many sales that wait for it. */
const LONGEST_PAUSE_MS = 5 * 60_000;
const SENDER_REFUSED = 'La sube quien tenga permiso en su sucursal';
const TILL_CLOSED = 'No hay caja abierta: sube cuando se abra una';
/** Refusals whose cause may end without this device hearing of it, with what people read until then. */
const PASSING_REFUSALS = new Map([
  // The branch may have been deleted by mistake, and can be restored.
  ['BRANCH_NOT_FOUND', 'Eliminaron la sucursal: sube cuando la restauren'],
  // The product was sold while another menu was in force.
  [
    'PRODUCT_NOT_IN_ACTIVE_MENU',
    'Tiene algo fuera de la carta de ahora: sube cuando vuelva a estar en ella',
  ],
  // It was sold all the same, so only the count is wrong.
  ['INSUFFICIENT_STOCK', 'El stock no alcanza: sube cuando se registre lo que llegó'],
  ['CASHIER_NOT_CLOCKED_IN', 'Falta marcar la entrada: sube después de eso'],
]);

type FlushContext = {
  store: SyncStore;
  /** Without the branch that sold, the present one counts. */
  request: (...call: [...Parameters<SendRequest>, branchId?: string]) => Promise<unknown>;
  /** The business in whose name requests go out at this moment; null while there is none. */
  getTenantId: () => string | null;
  isOnline?: () => boolean;
  now?: () => number;
  /** The sales that wait for somebody else, who may send them, or for an open till. */
  refused?: Set<string>;
};

type Pass = Required<FlushContext>;

type PassEnd = {
  /** Whether it found no server that does its work. */
  isInVain: boolean;
  /** How long the server wants to be left alone. */
  pauseMs: number;
};

/** Sends what is due, each sale to its end before the next one. */
export async function flushSyncQueue(context: FlushContext): Promise<PassEnd> {
  const pass = passOf(context);
  const { store, getTenantId, isOnline, now, refused } = pass;
  const tenantId = getTenantId();
  const isOver = () => getTenantId() !== tenantId || !isOnline();
  const open = await openSales(pass);
  const due = [...open.values()]
    .filter((sale) => !refused.has(sale.id) && timeUntilDue(sale, now()) === 0)
    .sort(byTurn);

  let isInVain = true;
  for (const { id } of due) {
    if (isOver()) break;
    // As it is now: the cashier may have discarded it.
    const sale = await store.find(id);
    if (!sale || waitsForTable(sale, open, refused)) continue;
    const request: SendRequest = async (endpoint, method, body) => {
      const answer = await insist(async () => {
        if (getTenantId() !== tenantId) throw new Error('Another session has begun');
        return pass.request(endpoint, method, body, sale.branchId);
      });
      isInVain = false;
      return answer;
    };
    try {
      await refuseOthersCash(request, sale);
      await sendSale(store, request, sale);
      open.delete(id);
    } catch (error) {
      if (isOver()) break;
      const left = await keepRefusal(pass, id, error);
      const { isOutage, pauseMs } = refusalOf(error);
      if (isOutage) return { isInVain, pauseMs };
      isInVain = false;
      if (!left || hasFailed(left)) open.delete(id);
      else open.set(id, left);
    }
  }
  return { isInVain: false, pauseMs: 0 };
}

/** On a bad line an answer gets lost now and then. A repeat is harmless. */
async function insist(send: () => Promise<unknown>): Promise<unknown> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await send();
    } catch (error) {
      if (refusalOf(error).status !== null || attempt === SILENCE_LIMIT) throw error;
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
  now: Date.now,
  refused: new Set(),
  ...context,
});

/** Those that can be sent without the cashier's help, oldest first. */
async function openSales({ store, getTenantId }: Pass): Promise<Map<string, QueuedSale>> {
  const tenantId = getTenantId();
  if (tenantId === null) return new Map();
  const sales = (await store.all()).filter((sale) => belongsTo(tenantId, sale) && !hasFailed(sale));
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
  const tableId = sale.order?.tableId;
  const isThere = (other: QueuedSale) => other.order?.tableId === tableId && !isPutOff(other);
  const first = tableId && [...open.values()].find(isThere);
  if (!first || first.id === sale.id) return false;
  if (refused.has(first.id)) refused.add(sale.id);
  return true;
}

/** Its order is refused for now, perhaps until tomorrow's breakfast, and keeps no table until then. */
const isPutOff = ({ orderId, error }: QueuedSale) => orderId === undefined && error !== null;

/** Counts as an attempt only what says something about the sale itself. */
function keepRefusal({ store, now, refused }: Pass, id: string, error: unknown) {
  const { isOutage, isFinal, code } = refusalOf(error);
  const time = now();
  const after = (pause: number) => new Date(time + pause).toISOString();
  const missing = whatIsMissing(error);
  const passing = PASSING_REFUSALS.get(code ?? '');
  if (missing) refused.add(id);
  return store.change(id, (sale) => {
    if (missing) return { ...sale, error: missing };
    if (passing) return { ...sale, error: passing, nextRetryAt: after(LONGEST_PAUSE_MS) };
    if (isOutage) return { ...sale, postponedAt: after(0) };
    const retries = isFinal ? MAX_RETRIES : sale.retries + 1;
    const [payment, ...others] = sale.payments;
    return {
      ...sale,
      retries,
      nextRetryAt: after(FIRST_PAUSE_MS * 2 ** (retries - 1)),
      error: retries < MAX_RETRIES ? null : reasonOf(error),
      // One payment that is refused must not keep the others from the server.
      payments: payment ? [...others, payment] : [],
    };
  });
}

const reasonOf = (error: unknown) =>
  error instanceof AlreadyPaid
    ? `La orden ${orderLabel(error.order)} ya tiene otro cobro. Revisá si el cliente pagó dos veces.`
    : extractErrorMessage(error, { log: false }).title;

function whatIsMissing(error: unknown): string | null {
  if (error instanceof OthersCash) return error.message;
  const { status, needsOtherTill } = refusalOf(error);
  if (status === 403) return SENDER_REFUSED;
  return needsOtherTill ? TILL_CLOSED : null;
}
