import { asSetNow, serviceNow } from '@/core/dates/serviceClock';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { RoutedOrder } from '../paired-printers/printDishes';
import type { PlacedDishes } from '../places/whereItPrints';
import type { Claim } from '../print-jobs/claimJob';
import type { ServersTicket } from '../print-jobs/serversTicket';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { ARRIVES_WITHIN_MS } from './patience';
import type { QueuedJob, TicketRecord } from './TicketRecord';

/** One that the service has queued by itself. */
export type ServersPaper = {
  job: QueuedJob;
  /** The ids of the dishes that it lists. */
  dishes: readonly string[];
  /** It lists more than these. */
  hasOthers?: boolean;
  /** What came of taking it out of the queue. Missing while it waits there for its printer. */
  claim?: Claim;
};

type Dish = RoutedOrder['items'][number];

export type Placed = PlacedDishes<Dish>;

/** What the service's queue says of a ticket. */
export type SeenQueue = {
  /** Its dishes, for each printer that has to make some. */
  placed: readonly Placed[];
  /** What the service puts on paper by itself. */
  awaited: ServersTicket | null;
  /** Those of its papers that were found. Null while nobody could look, missing where nobody waits for any. */
  papers?: readonly ServersPaper[] | null;
  /** The ids of the dishes of which it may have another paper yet. */
  mayFollow: readonly string[];
};

/** Between a service's answer and its last paper. */
export const LATEST_MS = 15_000;

export const queuedJob = (
  { id, name }: Pick<BackendPrinter, 'id' | 'name'>,
  jobId: string | null,
): QueuedJob => ({ id: jobId, printerId: id, printerName: name, queuedAt: serviceNow() });

/**
 * What the service puts on paper by itself: later rounds, and what guests have ordered, as far as it has a printer for
 * that. Null for all else.
 */
export function serversTicketOf(
  ticket: TicketRecord,
  { id: orderId, channel }: Pick<RoutedOrder, 'id' | 'channel'>,
  { placed, isHouseKnown }: { placed: readonly Placed[]; isHouseKnown: boolean },
): ServersTicket | null {
  const { rest, accountId, isInQueueToo = !rest } = ticket;
  const isOfService = isAdded(ticket) || (channel ?? 'POS') !== 'POS';
  if (ticket.orderId === null || !isInQueueToo || !isOfService) return null;
  // Some of it may have come out here before the service had heard of it.
  const dishes = accountId
    ? dishesOf(ticket)
    : placed.flatMap((part) =>
        part.dishes.filter((dish) => !isHouseKnown || part.owners.has(dish)),
      );
  return dishes.length > 0 ? { ...papersFor(ticket, orderId), dishes } : null;
}

/** Whether its order was there before. */
export const isAdded = ({ roundLabel, isJoined }: TicketRecord) =>
  Boolean(roundLabel) || isJoined === true;

const timeOf = (noted: string) => Date.parse(asSetNow(noted));

/** The service's papers of all that was ordered with it. */
export const papersFor = (ticket: TicketRecord, orderId: string): ServersTicket => ({
  id: ticket.id,
  orderId,
  dishes: dishesOf(ticket),
  isRound: isAdded(ticket),
  mayListOthers: !isAdded(ticket),
  bookedAt: ticket.bookedAt === undefined ? undefined : Date.parse(ticket.bookedAt),
  notBefore: isAdded(ticket) ? addedSince(ticket) : undefined,
});

/** Missing for a round that an account may have had before it was saved here, until its upload tells the time. */
const addedSince = ({ sentAt, soldAt, accountId }: TicketRecord) =>
  sentAt || !accountId ? timeOf(sentAt ?? soldAt) - ARRIVES_WITHIN_MS : undefined;

/** What the service queues, too, of what went out without its papers. */
export function doublesOf(ticket: TicketRecord, orderId: string): ServersTicket {
  const papers = papersFor(ticket, orderId);
  const { bookedAt } = papers;
  const arrivedBy =
    bookedAt === undefined ? timeOf(ticket.soldAt) + ARRIVES_WITHIN_MS : bookedAt + LATEST_MS;
  // Of what has joined an account, the service may have none: a later round of the same is a colleague's.
  return { ...papers, isRound: Boolean(ticket.roundLabel), mayListOthers: false, arrivedBy };
}

/** The lines of a cart have ids as well. */
const dishesOf = ({ dishes, rest }: TicketRecord) => ((dishes ?? rest)?.items ?? []) as Dish[];

/** Whether it says the same as this part of a ticket, and where that belongs. Then it can stay where it is. */
export const isPaperOf = ({ job, dishes, claim }: ServersPaper, part: Placed): boolean =>
  (claim === undefined || claim === 'taken') &&
  (part.place?.at === 'here' || part.place?.printer.id === job.printerId) &&
  dishes.length === part.dishes.length &&
  part.dishes.every(({ id }) => dishes.includes(id));

/**
 * Another device has taken a paper that lists more than the dishes of its printer, or fewer than belong to one here.
 * Those that are made there come out there, and the others go their own way.
 */
export function withoutTaken(
  placed: readonly Placed[],
  papers: readonly ServersPaper[],
): { placed: readonly Placed[]; papers: readonly ServersPaper[] } {
  const taken = papers.filter(({ claim }) => claim === 'taken');
  const paperOf = (part: Placed, dish: Dish) =>
    taken.find(({ job, dishes }) => dishes.includes(dish.id) && isMadeAt(job, part, dish));
  const parts = placed.flatMap((part) =>
    [undefined, ...taken]
      .map((paper) => part.dishes.filter((dish) => paperOf(part, dish) === paper))
      .filter(({ length }) => length > 0)
      .map((dishes) => ({ ...part, dishes })),
  );
  const madeThere = taken.map((paper) => ({
    ...paper,
    job: { ...paper.job, taken: { at: paper.job.queuedAt, by: 'refused' as const } },
    dishes: parts.flatMap((part) =>
      part.dishes.filter((dish) => paperOf(part, dish) === paper).map(({ id }) => id),
    ),
  }));
  return { placed: parts, papers: [...papers.filter((one) => !taken.includes(one)), ...madeThere] };
}

/** The service doesn't know of every printer: a bar's own may be one that only this device has. */
function isMadeAt({ printerId }: QueuedJob, { place, owners }: Placed, dish: Dish): boolean {
  const owner = owners.get(dish);
  const station = normalizeStation(dish.printStation);
  const hasOwnPrinter =
    station !== null &&
    place?.at === 'here' &&
    normalizeStation(place.printer.station) === station &&
    normalizeStation(owner?.printStation) !== station;
  return owner?.id === printerId && !hasOwnPrinter;
}
