import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import type { KnownHouse } from '../places/readHouse';
import { isAway, placesOfDishes, printersHere } from '../places/whereItPrints';
import { CUT_OFF } from '../transport/mayBeOnPaper';
import { stepAtPrinter } from './atPrinter';
import { beforeItIsDue } from './beforeItIsDue';
import { REPORTED_WITHIN_MS, TRY_AGAIN_MS } from './patience';
import { additionPrintsByItself, printsByItself } from './printsByItself';
import {
  DONE,
  failed,
  type Looks,
  postpone,
  type Seen,
  type Step,
  type Stop,
  WAIT,
  waitLate,
} from './Step';
import { seeToQueue } from './seeToQueue';
import { doublesOf, isAdded } from './serversPapers';
import { isForHere, isWaiting, type QueuedJob, type TicketRecord } from './TicketRecord';
import { type TicketPart, ticketContents, ticketParts } from './ticketParts';
import { ageOf, NEWS_MS } from './ticketRecords';
import { withoutPrinter } from './withoutPrinter';

/*
 * The way of a kitchen ticket, from "Guardar" to the paper:
 *
 * 1. It is on record before anything else happens, and waits there while its dishes may not be cooked yet.
 * 2. Each dish belongs to the printer of its station, or else to the one that the branch has chosen for its kitchen,
 *    and each printer has a part of the ticket, which goes its way beside the others.
 * 3. A printer of this device prints its part at once; one of another device gets it through the service's queue,
 *    which that device empties (`station/drainPrintQueue`). Printers that stand in another branch don't count, unless
 *    there is no other way.
 * 4. Of later rounds, and of what guests order from outside, the service may have papers in that queue by itself: one
 *    for each printer, one for all, or none. Each that says what its printer has to make stays there, and any other is
 *    taken out (`seeToQueue`).
 * 5. What nobody takes from there, or can't print there, comes out here, for somebody to carry; without a printer
 *    here, people are told. So they are where the branch sends nothing to other devices.
 * 6. What broke off over a printer is left to people, who can see the paper.
 * 7. Nothing comes out twice without saying so: `ticketIds` name each ticket, and `ticketRecords` says who remembers
 *    what of it. Whoever prints by hand asks `lookForPapers` first, and gets what `whatAPressGives` says.
 *
 * These functions hold the rules, read from top to bottom, and do nothing: `bringTicket` looks at what they ask for,
 * carries out the step that they answer, and asks again with what came of it.
 */

const NO_PRINTERS_AWAY: ReadonlySet<string> = new Set();

export function nextStep(ticket: TicketRecord, seen: Seen): Step {
  const { state } = ticket;
  if (state.is === 'printing') {
    // Only people can see whether it came out.
    return { do: 'stop', changes: { state: failed(CUT_OFF, ticket), repeated: 'perhaps' } };
  }
  if (!isWaiting(state)) return { do: 'stop' };
  if (!ticket.wanted && ageOf(ticket, seen.now) > NEWS_MS) {
    return ticket.isLate ? { ...DONE, tell: ['outdated'] } : DONE;
  }
  if (state.is === 'out early') return withoutDouble(ticket, seen);
  if (state.is === 'overtaken') return unlessDivided(ticket, state.job, seen);
  const early = beforeItIsDue(ticket, state, seen);
  if (early) return early;
  if (!seen.situation) return { do: 'look', at: 'situation' };
  return (
    unlessItMayBeCooked(ticket, seen.situation, seen) ?? toItsPrinters(ticket, seen.situation, seen)
  );
}

/** The kitchen has its dishes, or gets them, and must not get the service's own paper, too. */
function withoutDouble(ticket: TicketRecord, { isTakenBack, now }: Seen): Step {
  const { orderId, dishes, accountId } = ticket;
  if (!orderId || isTakenBack === false) return WAIT;
  if (!dishes || isTakenBack) return DONE;
  // What was sold without a network has reached the service just now.
  const mayComeYet = accountId !== undefined;
  if (!mayComeYet && ageOf(ticket, now) < TRY_AGAIN_MS) return WAIT;
  return { do: 'take back', of: doublesOf(ticket, orderId), mayComeYet };
}

/** Whoever has the paper of a web order sees to all of it. If nobody does, the claim of this device arrived twice. */
function unlessDivided(ticket: TicketRecord, job: QueuedJob, seen: Seen): Step {
  const { isTakenOver, now } = seen;
  if (ageOf(ticket, now) < REPORTED_WITHIN_MS || isTakenOver === null) return WAIT;
  if (isTakenOver === undefined) return { do: 'take over', job };
  return isTakenOver ? nextStep({ ...ticket, state: { is: 'owed' } }, seen) : DONE;
}

/** May its dishes be cooked, as its order stands? Answers what to do instead, or null if they may. */
function unlessItMayBeCooked(
  ticket: TicketRecord,
  situation: Looks['situation'],
  seen: Seen,
): Stop | null {
  const { orderId, dishes, rest, wanted, isLate } = ticket;
  const { order, unread, printers } = situation;
  const canDoWithout = printersHere(printers).length > 0 && (dishes ?? rest);
  if (unread !== undefined && !canDoWithout) return postpone(ticket, seen, unread);
  if (CALLED_OFF.includes(order?.status) && (rest || !wanted)) {
    return { ...DONE, tell: wanted ? ['called off'] : undefined };
  }
  if (!orderId || !mustWaitForReview(ticket, situation)) return null;
  // It may have joined an account that is in the kitchen, and then nobody sends it on.
  if (unread !== undefined && !dishes?.status) return postpone(ticket, seen, unread);
  const changes = { state: { is: 'in review' }, isLate: false } as const;
  return { do: 'stop', changes, tell: isLate ? ['arrived', 'revisión', ticket] : ['held back'] };
}

/** What was divided among printers, or has been at one, was sent on before. */
function mustWaitForReview(
  { wanted, rest, dishes }: TicketRecord,
  { order, settings }: Looks['situation'],
): boolean {
  // A new order that can't be read waits as well.
  const status = (order ?? dishes)?.status ?? 'PENDING';
  return !wanted && !rest && waitsForReview({ status }, settings);
}

function toItsPrinters(ticket: TicketRecord, known: Looks['situation'], seen: Seen): Step {
  const { orderId, dishes, rest, wanted, kind } = ticket;
  const { settings, order } = known;
  const contents = ticketContents(ticket, order, known.hasTicket);
  if (wanted && contents?.order.items.length === 0) return { ...DONE, tell: ['nothing to cook'] };
  const { channel, status } = order ?? dishes ?? {};
  const isWanted =
    contents !== null &&
    (wanted !== undefined ||
      rest !== undefined ||
      printsByItself(kind, channel, settings) ||
      (isAdded(ticket) && additionPrintsByItself(status, settings)));
  const house = houseFor(ticket, known);
  const placed = isWanted ? placesOfDishes(contents.order.items, house) : [];
  if (!contents || placed.every(({ place }) => place === null)) {
    return withoutPrinter(ticket, known, seen, isWanted ? { contents, placed } : null);
  }
  const isOfOtherBranch = placed.some(({ place }) => isAway(place, house));
  const way = isOfOtherBranch ? wayToOtherBranch(ticket, known, seen) : null;
  if (way) return way;

  const isHere = placed.some(({ place }) => place?.at === 'here');
  // Other devices hear of it through the service, which doesn't have the sale yet.
  if (!orderId && (!isHere || mustWaitForReview(ticket, known))) return waitLate(ticket);
  // Its guests may have moved while it waited.
  const hasMoved = Boolean(order?.tableId) && order?.tableId !== (dishes ?? rest)?.tableId;
  if (hasMoved && !seen.table) return { do: 'look', at: 'table' };
  const atItsTable = { ...ticket, tableLabel: seen.table?.label ?? ticket.tableLabel };
  const queue = seeToQueue(ticket, { contents, placed, situation: known }, seen);
  if ('do' in queue) return queue;
  const { own, others } = ticketParts(atItsTable, { ...queue, contents, house, settings });
  return others.length > 0 && !seen.isDivided
    ? { do: 'divide', own: afterDivision(own, ticket), others }
    : stepAtPrinter(own, atItsTable, seen);
}

/** With all that a restart must not forget. */
const afterDivision = (
  { contents: { order, roundLabel }, repeated, paper }: TicketPart,
  { accountId, state }: TicketRecord,
) => ({
  ...(state.is === 'in review' && { state: { is: 'owed' } as const }),
  rest: order,
  roundLabel,
  repeated,
  isInQueueToo: paper !== undefined || accountId !== undefined,
});

/** The printers here stand in another branch. Null where its paper has to come out there all the same: in doubt, too. */
function wayToOtherBranch(ticket: TicketRecord, known: Looks['situation'], seen: Seen) {
  const { unread } = known.printers;
  if (unread) return postpone(ticket, seen, unread);
  if (ticket.wanted) return null;
  const step = withoutPrinter(ticket, known, seen, null);
  return step.do === 'look' || seen.screens?.exist ? step : null;
}

/** The service prints nothing of a sale that it hasn't heard of. */
function houseFor(ticket: TicketRecord, { printers }: Looks['situation']): KnownHouse {
  const { wanted, orderId, isFromQueue } = ticket;
  const { queue, away, paired } = printers;
  const { kitchenId, receiptId } = paired;
  const isForOthers = orderId !== null && !isForHere(ticket);
  return {
    ...printers,
    registered: registeredFor(ticket, printers),
    // Whoever wants it from this device gets it there, wherever its printers belong.
    away: wanted === 'here' ? NO_PRINTERS_AWAY : away,
    queue: queue === 'open' && !isForOthers ? 'unreachable' : queue,
    // What this device hasn't sold comes out here only where it belongs, or where nobody else takes it.
    paired: isFromQueue
      ? { ...paired, kitchenId: null, receiptId: kitchenId ?? receiptId }
      : paired,
  };
}

/** What nobody has taken at one bar isn't sent on to another one: people hear whose it is. */
function registeredFor({ state }: TicketRecord, { registered }: KnownHouse) {
  const left = registered.find(({ id }) => state.is === 'back' && id === state.job.printerId);
  const station = normalizeStation(left?.printStation);
  return station
    ? registered.filter((one) => one === left || normalizeStation(one.printStation) !== station)
    : registered;
}
