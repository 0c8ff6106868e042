import { create } from 'zustand';
import { steadyNow } from '@/core/dates/deviceClock';
import { asSetNow, serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { orderedItem } from '../documents/stillOrdered';
import { readStoredTicket, storedTicket, THIS_START } from './readStoredTicket';
import {
  isWaiting,
  type NewTicket,
  type PaperDish,
  paperDish,
  problemOf,
  type Ticket,
  type TicketRecord,
} from './TicketRecord';

/*
 * Several pieces remember something of kitchen tickets. Each answers a question of its own:
 *
 * On the device, also after a restart:
 * - `ticketRecords`: what does this device owe the kitchen, what has it seen to, and which dishes came out here?
 * - `reportPaper`: what became of the jobs that it has claimed, where the service doesn't know?
 * - `silentPrinters`: at which printer of another device does nobody take anything at the moment?
 * - `queuedRounds`: does the service of a branch have papers of its own of what is added to an order?
 *
 * Until the app is closed:
 * - `kitchenPrintRecord`: which orders have a ticket from which printer here, so that no two tickets that go out by
 *   themselves name the same dishes?
 * - `ownTickets`: is the kitchen being told of this order right now, so that the station here leaves it alone?
 * - `serversTicket`: which of the service's own jobs has already been found for another ticket?
 * - `createPrintJob`: which jobs has this device queued for certain, so that another one like them is a copy?
 *
 * For the station, which prints what others have queued:
 * - `sellersTurn`: which papers are left to whoever has sold them, and divides them?
 * - `claimInTurn`: has the service fallen silent while this queue is printed?
 * - `drainPrintQueue`: since when can't this device tell whether it has seen to a job?
 * - `unheardClaims`: which claims had no clear answer, and when is the paper printed all the same?
 * - `missedPrinters`: which printers weren't reached, so that nothing is claimed for them?
 * - `blankTickets`: which papers failed before anything came out, and get a second turn?
 * - `stumbles`: may whoever sent a job have printed it meanwhile?
 * - `kitchenEchoes`: did one sending reach the service twice?
 * - `dishesOut`: did a printer here put a dish on paper before, so that the next paper says so?
 * - `claimAndPrint`: which jobs failed before anything came out?
 */

/** By then the kitchen has heard of a dish in another way, or nobody waits for it any more. */
export const NEWS_MS = 2 * 3_600_000;

const KEY = 'kova.kitchenTicket/';
/** Longer than any ticket is brought. */
const REMEMBERED_MS = 24 * 3_600_000;
const FORGET_EVERY_MS = 3_600_000;

/** What the device had no room for, or must not change there. */
const unstored = new Map<string, TicketRecord | null>();

const useUnprinted = create<{ tickets: readonly TicketRecord[] }>()(() => ({ tickets: [] }));

/** What the kitchen of a branch should have on paper and hasn't, the oldest first. */
export const useUnprintedTickets = (branchId: string | null) =>
  useUnprinted(({ tickets }) => tickets).filter((ticket) => ticket.branchId === branchId);

const newsOf = ({ dishes, soldAt }: Partial<Ticket>) => ({
  ...(dishes && { dishes }),
  ...(soldAt && { soldAt }),
});

/** Puts a ticket on record before anything is done about it. Answers its id. */
export async function oweTicket({ id, ...news }: NewTicket): Promise<string> {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  if (steadyNow() - forgottenAt > FORGET_EVERY_MS) void forgetOldTickets().catch(() => undefined);
  await changeAny(id, (known) =>
    known
      ? // A sale that waited for the network has its order now, perhaps without a dish that was refused.
        {
          ...known,
          orderId: news.orderId ?? known.orderId,
          isJoined: news.isJoined ?? known.isJoined,
          sentAt: news.sentAt ?? known.sentAt,
          ...(isWaiting(known.state) && !known.orderId && newsOf(news)),
        }
      : {
          tenantId: user?.tenantId ?? null,
          branchId: activeBranchId,
          kind: 'cuenta',
          soldAt: new Date(serviceNow()).toISOString(),
          state: { is: 'owed' },
          ...news,
          id,
        },
  );
  return id;
}

type Change = (known: TicketRecord | null) => TicketRecord | null;

/**
 * Answers the ticket as it is afterwards; null when the device has none of that id. What another version has left
 * stays as it is.
 */
export const changeTicket = (id: string, change: Change) =>
  changeAny(id, (known) => (known?.isOfOther ? known : change(known)));

/** For people, who decide about what another version has left, too. Answers it as it is from then on. */
export const takeUpTicket = (id: string) =>
  changeAny(id, (known) => (known?.isOfOther ? { ...known, isOfOther: undefined } : known));

const changeAny = (id: string, change: Change): Promise<TicketRecord | null> =>
  keyValueStore.exclusively('kova-kitchen-tickets', async () => {
    const known = await read(id);
    const changed = change(known);
    // What is learned of it lasts until people decide, or the app is closed.
    if (known?.isOfOther && changed?.isOfOther) unstored.set(id, changed);
    else if (changed !== known) await write(id, changed);
    show(id, changed);
    return changed;
  });

export const findTicket = (id: string) => read(id);

/** Whoever brings a ticket does so alone: another window of the app may be at it. */
export const atTicket = <Answer>(id: string, work: () => Promise<Answer>): Promise<Answer> =>
  keyValueStore.exclusively(`kova-kitchen-ticket/${id}`, work);

export const noteSending = (id: string, isUnheard: boolean) =>
  changeTicket(id, (known) => known && { ...known, sentBy: isUnheard ? THIS_START : undefined });

/** It is on paper, or nobody needs it any more. What is asked for again finds that it is done. */
export const settleTicket = (id: string, { isOut = false } = {}) =>
  changeTicket(
    id,
    (known) =>
      known && {
        ...known,
        state: { is: 'done' },
        onPaper: isOut ? withOwnDishes(known) : known.onPaper,
        dishes: undefined,
        rest: undefined,
      },
  );

/** What a cart calls its dishes says nothing beside the queue, which has that paper as well. */
function withOwnDishes({ state, rest, dishes, onPaper = [] }: TicketRecord): readonly PaperDish[] {
  const items = (rest ?? dishes)?.items ?? [];
  const isOfCart = (item: (typeof items)[number]) => orderedItem(item) === undefined;
  const own = items.filter((item) => state.is !== 'queued' || !isOfCart(item));
  return [...onPaper, ...own.map(paperDish)];
}

/** For people who don't want to wait for another device, or know that nothing came out there. */
export const wantHere = (ticket: TicketRecord) =>
  changeTicket(ticket.id, () => ({
    ...ticket,
    state:
      ticket.state.is === 'queued'
        ? { is: 'back', job: ticket.state.job, from: 'nobody' }
        : { is: 'owed' },
    wanted: 'here',
  }));

export const noteOnPaper = (id: string, dishes: readonly PaperDish[]) =>
  changeTicket(
    id,
    (known) => known && { ...known, onPaper: [...(known.onPaper ?? []), ...dishes] },
  );

/** Of a sale, on the tickets of all its printers. */
export async function dishesOnPaper(saleId: string): Promise<ReadonlySet<string>> {
  const tickets = await ticketsOf(saleId);
  return new Set(tickets.flatMap(({ onPaper = [] }) => onPaper.map(({ id }) => id)));
}

async function ticketsOf(saleId: string): Promise<TicketRecord[]> {
  const keys = (await keyValueStore.getAllKeys()).filter(
    (key) => key === KEY + saleId || key.startsWith(`${KEY}${saleId}/`),
  );
  const tickets = await Promise.all(keys.map((key) => read(key.slice(KEY.length))));
  return tickets.filter((ticket) => ticket !== null);
}

/**
 * For a sale that was taken back before the service had it: nobody cooks what isn't on paper yet. Answers how to
 * owe it again, for who thinks better of it.
 */
export async function withdrawTickets(saleId: string): Promise<() => void> {
  const unprinted = (await ticketsOf(saleId).catch(() => [])).filter(
    ({ orderId, state }) => orderId === null && (isWaiting(state) || state.is === 'failed'),
  );
  for (const { id } of unprinted) {
    await takeUpTicket(id);
    await settleTicket(id);
  }
  return () => {
    for (const ticket of unprinted) void changeTicket(ticket.id, () => ticket);
  };
}

async function allTickets(): Promise<TicketRecord[]> {
  const keys = (await keyValueStore.getAllKeys()).filter((key) => key.startsWith(KEY));
  const stored = await keyValueStore.multiGet(keys);
  return stored.flatMap(([key, text]) => readStoredTicket(key.slice(KEY.length), text) ?? []);
}

const isDone = ({ state }: TicketRecord) => state.is === 'done';

/** Those that are not done yet. */
export const openTickets = async (): Promise<TicketRecord[]> =>
  (await allTickets()).filter((ticket) => !isDone(ticket));

/** All of an order's tickets, with those that are done. */
export const ticketsOfOrder = async (orderId: string): Promise<TicketRecord[]> =>
  (await allTickets()).filter((ticket) => ticket.orderId === orderId);

/** Whether somebody has asked for a ticket on this device since yesterday. */
export const hasPrintedByHand = async (branchId: string | null): Promise<boolean> =>
  (await allTickets()).some((ticket) => ticket.wanted && ticket.branchId === branchId);

/** For a start of the app, which shows what an earlier one has left. Answers what isn't done yet. */
export async function recallTickets(): Promise<TicketRecord[]> {
  await forgetOldTickets();
  const tickets = await allTickets();
  // Another window may have seen to some of them.
  for (const ticket of tickets) show(ticket.id, ticket);
  return tickets.filter((ticket) => !isDone(ticket));
}

let forgottenAt = 0;

/** What is done, once nobody can ask for it again. A till may stay open for weeks. */
async function forgetOldTickets() {
  forgottenAt = steadyNow();
  const isOld = (ticket: TicketRecord) => isDone(ticket) && ageOf(ticket) > REMEMBERED_MS;
  const old = (await allTickets()).filter(isOld);
  await keyValueStore.multiRemove(old.map(({ id }) => KEY + id));
}

export const ageOf = ({ soldAt }: Pick<Ticket, 'soldAt'>, now = serviceNow()) =>
  now - Date.parse(asSetNow(soldAt));

async function read(id: string) {
  const kept = unstored.get(id);
  if (kept !== undefined) return kept;
  return readStoredTicket(id, await keyValueStore.getItem(KEY + id).catch(() => null));
}

async function write(id: string, ticket: TicketRecord | null) {
  const stored = ticket
    ? keyValueStore.setItem(KEY + id, storedTicket(ticket))
    : keyValueStore.removeItem(KEY + id);
  await stored.then(
    () => unstored.delete(id),
    () => unstored.set(id, ticket),
  );
}

function show(id: string, ticket: TicketRecord | null) {
  const { tickets } = useUnprinted.getState();
  const others = tickets.filter((one) => one.id !== id);
  const isShown = ticket !== null && problemOf(ticket) !== undefined;
  if (!isShown && others.length === tickets.length) return;
  const shown = isShown ? [...others, ticket] : others;
  useUnprinted.setState({ tickets: shown.sort((a, b) => a.soldAt.localeCompare(b.soldAt)) });
}
