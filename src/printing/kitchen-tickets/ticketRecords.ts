import { create } from 'zustand';
import { asSetNow } from '@/core/dates/serviceClock';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { keyValueStore } from '@/platform/keyValueStore';
import type { RoutedOrder } from '../paired-printers/printKitchen';
import type { SaleKind } from './printsByItself';

/*
 * Several pieces remember something of kitchen tickets. Each answers a question of its own:
 *
 * On the device, also after a restart:
 * - `ticketRecords`: what does this device owe the kitchen, and what has it seen to?
 * - `reportPaper`: what became of the jobs that it has claimed, where the service doesn't know?
 * - `silentPrinters`: at which printer of another device does nobody take anything at the moment?
 *
 * Until the app is closed:
 * - `kitchenPrintRecord`: which dishes came out of which printer here? Whoever asks again hears that they did. After
 *   a restart nobody is kept from a paper by it.
 * - `ownTickets`: is the kitchen being told of this order right now, so that the station here leaves it alone?
 * - `serversTicket`: which of the service's own jobs has already been found for another ticket?
 * - `createPrintJob`: which jobs has this device queued for certain, so that another one like them is a copy?
 *
 * For the station, which prints what others have queued:
 * - `claimInTurn`: has the service fallen silent while this queue is printed?
 * - `unheardClaims`: which claims had no clear answer, and when is the paper printed all the same?
 * - `missedPrinters`: which printers weren't reached, so that nothing is claimed for them?
 * - `stumbles`: may whoever sent a job have printed it meanwhile?
 * - `kitchenEchoes`: did one sending reach the service twice?
 * - `claimAndPrint`: which jobs failed before anything came out?
 */

/** What the kitchen has to hear of on paper, once. */
type KitchenTicket = {
  /** The sale's id on this device, or its order's: whoever asks for the same ticket again gets no second one. */
  id: string;
  tenantId: string | null;
  branchId: string | null;
  /** Null while the server doesn't have the sale. */
  orderId: string | null;
  /** What somebody accepts from the web. Once its sale is known, that has a ticket of its own. */
  onlineOrderId?: string;
  /** How it was sold, by which the branch decides about its ticket. */
  kind: SaleKind;
  soldAt: string;
  /** What the cart held. The order may hold more, and the server may name less of it. */
  dishes?: PrintedOrder;
  tableLabel?: string | null;
  /** Heads the ticket of what was added to an order. */
  roundLabel?: string | null;
  /** The account that may have it as a round already: it was sent there, and nobody answered. */
  accountId?: string;
  /** Its cashier knows that the kitchen hasn't heard of it. */
  isLate?: boolean;
  /** Somebody wants it on paper, however old it is. */
  isAskedFor?: boolean;
  /** The same, also where it came out before. */
  isReprint?: boolean;
  /** Its print broke off, or a colleague may have had it printed: nobody knows how much of it came out. */
  mayBeOut?: boolean;
  /** Its order waited for a review, and somebody here has sent it on to the kitchen. */
  isReviewed?: boolean;
  /** The same, while nobody knows whether that was done. */
  isInDoubt?: boolean;
};

export type NewTicket = Pick<KitchenTicket, 'id' | 'orderId'> & Partial<KitchenTicket>;

/** What the device that prints for another printer has to do. */
export type QueuedJob = {
  /** Null while nobody has found it: the service queues some tickets by itself. */
  id: string | null;
  printerId: string;
  printerName: string;
  /** By this device's clock. */
  queuedAt: number;
  /** When it was first seen that somebody has it. */
  takenAt?: number;
  /** This device wanted to print it, and heard that somebody has it. */
  isRefused?: boolean;
  /** Whoever sold it has read that nobody took it, and may have told the kitchen. */
  isToldLeft?: boolean;
  /** The same, that nobody could look whether it came out. */
  isToldUnseen?: boolean;
  /** The same, that only people can tell whether it did. */
  isLeftToPeople?: boolean;
};

/** One for each printer that has to make something of a ticket. */
export type TicketRecord = KitchenTicket & {
  /**
   * - `owed`: this device has to bring it, now or later.
   * - `printing`: one of its printers is at work.
   * - `queued`: another device has to print it, and this one watches.
   * - `failed`: it stands under "Sin imprimir" until somebody sees to it.
   */
  step: 'owed' | 'printing' | 'queued' | 'failed' | 'done';
  /** What keeps it from the kitchen, where people have to hear of that. */
  problem?: string;
  /** Its order waits for a review. Whoever sends that on prints it, unless the branch stops reviewing. */
  isHeldBack?: boolean;
  /** What is left to print of it, where another record has the other dishes, or they came out. */
  rest?: RoutedOrder;
  /** The service queues all of it by itself, and nobody has looked for that paper since it was divided. */
  isInQueueToo?: boolean;
  /** The dishes of an order's first ticket, of which nothing is printed twice unless somebody wants it. */
  isFirst?: boolean;
  /** The dishes that came out of a printer of this device, by their ids on the ticket. */
  onPaper?: readonly string[];
  /** It came out here, and the service queues it as well once it has it. */
  isOut?: boolean;
  job?: QueuedJob;
  /** The start of the app that has sent it to another device and hasn't heard whether it arrived. */
  sentBy?: string;
  /** It comes out of the printers of this device, wherever it belongs. */
  isWantedHere?: boolean;
};

/** By then the kitchen has heard of a dish in another way, or nobody waits for it any more. */
export const NEWS_MS = 2 * 3_600_000;

const THIS_START = randomId();

const KEY = 'kova.kitchenTicket/';
/** Longer than any ticket is brought. */
const REMEMBERED_MS = 24 * 3_600_000;

/** What the device had no room for. */
const unstored = new Map<string, TicketRecord | null>();

const useUnprinted = create<{ tickets: readonly TicketRecord[] }>()(() => ({ tickets: [] }));

/** What the kitchen of a branch should have on paper and hasn't, the oldest first. */
export const useUnprintedTickets = (branchId: string | null) =>
  useUnprinted(({ tickets }) => tickets).filter((ticket) => ticket.branchId === branchId);

const newsOf = ({ dishes, soldAt }: Partial<KitchenTicket>) => ({
  ...(dishes && { dishes }),
  ...(soldAt && { soldAt }),
});

/** Puts a ticket on record before anything is done about it. Answers its id. */
export async function oweTicket({ id, ...news }: NewTicket): Promise<string> {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  await changeTicket(id, (known) =>
    known
      ? // A sale that waited for the network has its order now, perhaps without a dish that was refused.
        {
          ...known,
          orderId: news.orderId ?? known.orderId,
          ...(known.step === 'owed' && !known.orderId && newsOf(news)),
        }
      : {
          tenantId: user?.tenantId ?? null,
          branchId: activeBranchId,
          kind: 'cuenta',
          soldAt: new Date().toISOString(),
          ...news,
          id,
          step: 'owed',
        },
  );
  return id;
}

/** Answers the ticket as it is afterwards; null when the device has none of that id. */
export const changeTicket = (
  id: string,
  change: (known: TicketRecord | null) => TicketRecord | null,
): Promise<TicketRecord | null> =>
  keyValueStore.exclusively('kova-kitchen-tickets', async () => {
    const known = await read(id);
    const changed = change(known);
    if (changed !== known) await write(id, changed);
    show(id, changed);
    return changed;
  });

/** What an earlier start of the app has sent may have arrived, and nobody can tell any more. */
export const findTicket = (id: string) =>
  changeTicket(id, (known) =>
    known?.sentBy && known.sentBy !== THIS_START
      ? { ...known, sentBy: undefined, mayBeOut: true }
      : known,
  );

export const noteSending = (id: string, isUnheard: boolean) =>
  changeTicket(id, (known) => known && { ...known, sentBy: isUnheard ? THIS_START : undefined });

/** It is on paper, or nobody needs it any more. What is asked for again finds that it is done. */
export const settleTicket = (id: string) =>
  changeTicket(
    id,
    (known) =>
      known && { ...known, step: 'done', dishes: undefined, rest: undefined, job: undefined },
  );

/** For people who don't want to wait for another device, or know that nothing came out there. */
export const wantHere = (ticket: TicketRecord) =>
  changeTicket(ticket.id, () => ({
    ...ticket,
    step: 'owed',
    isAskedFor: true,
    isWantedHere: true,
  }));

export const noteOnPaper = (id: string, dishes: readonly { id: string }[]) =>
  changeTicket(
    id,
    (known) =>
      known && { ...known, onPaper: [...(known.onPaper ?? []), ...dishes.map((dish) => dish.id)] },
  );

/** Of a sale, on the tickets of all its printers. */
export async function dishesOnPaper(saleId: string): Promise<ReadonlySet<string>> {
  const tickets = await ticketsOf(saleId);
  return new Set(tickets.flatMap(({ onPaper = [] }) => onPaper));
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
    ({ orderId, step }) => orderId === null && (step === 'owed' || step === 'failed'),
  );
  for (const { id } of unprinted) await settleTicket(id);
  return () => {
    for (const ticket of unprinted) void changeTicket(ticket.id, () => ticket);
  };
}

/** For somebody who prints all of the order by hand. Answers whether some of it may be on paper already. */
export async function settleTicketsOf(orderId: string): Promise<boolean> {
  const tickets = useUnprinted.getState().tickets.filter((ticket) => ticket.orderId === orderId);
  for (const { id } of tickets) await settleTicket(id);
  return tickets.some(({ mayBeOut }) => mayBeOut);
}

/** Those that are not done yet. The others are forgotten once nobody can ask for them again. */
export async function openTickets(): Promise<TicketRecord[]> {
  const keys = (await keyValueStore.getAllKeys()).filter((key) => key.startsWith(KEY));
  const tickets = (await keyValueStore.multiGet(keys)).flatMap(([, text]) => parse(text) ?? []);
  const isDone = ({ step }: TicketRecord) => step === 'done';
  const old = tickets.filter((ticket) => isDone(ticket) && ageOf(ticket) > REMEMBERED_MS);
  await keyValueStore.multiRemove(old.map(({ id }) => KEY + id));
  for (const ticket of tickets) show(ticket.id, ticket);
  return tickets.filter((ticket) => !isDone(ticket));
}

export const ageOf = ({ soldAt }: Pick<KitchenTicket, 'soldAt'>, now = Date.now()) =>
  now - Date.parse(asSetNow(soldAt));

async function read(id: string) {
  const kept = unstored.get(id);
  if (kept !== undefined) return kept;
  return parse(await keyValueStore.getItem(KEY + id).catch(() => null));
}

async function write(id: string, ticket: TicketRecord | null) {
  const stored = ticket
    ? keyValueStore.setItem(KEY + id, JSON.stringify(ticket))
    : keyValueStore.removeItem(KEY + id);
  await stored.then(
    () => unstored.delete(id),
    () => unstored.set(id, ticket),
  );
}

function show(id: string, ticket: TicketRecord | null) {
  const { tickets } = useUnprinted.getState();
  const others = tickets.filter((one) => one.id !== id);
  const isShown = ticket?.problem !== undefined && ticket.step !== 'done';
  if (!isShown && others.length === tickets.length) return;
  const shown = isShown ? [...others, ticket] : others;
  useUnprinted.setState({ tickets: shown.sort((a, b) => a.soldAt.localeCompare(b.soldAt)) });
}

function parse(text: string | null): TicketRecord | null {
  try {
    const ticket = JSON.parse(text ?? 'null');
    const isUsable = [ticket?.id, ticket?.step, ticket?.soldAt].every(
      (field) => typeof field === 'string',
    );
    return isUsable ? ticket : null;
  } catch {
    return null;
  }
}
