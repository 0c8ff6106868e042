import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { RoutedOrder } from '../paired-printers/printDishes';
import { isAway, type PlaceHere } from '../places/whereItPrints';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import { OVERDUE_MS } from './patience';
import { DONE, postpone, type Seen, type Step, type Stop, waitLate } from './Step';
import { isForHere, type QueuedJob, type TicketRecord } from './TicketRecord';
import type { Notice } from './ticketNotices';
import type { TicketContents, TicketPart } from './ticketParts';
import { ageOf } from './ticketRecords';

/** How does a part come out where it belongs, and what if it doesn't? */
export const stepAtPrinter = (part: TicketPart, ticket: TicketRecord, seen: Seen): Step =>
  part.place.at === 'here'
    ? here(part.place, part, ticket, seen)
    : elsewhere(part.place.printer, part, ticket, seen);

/** It waits in the queue of another device, which hasn't printed it. */
const jobBack = ({ state }: TicketRecord) => (state.is === 'back' ? state.job : undefined);

function here(place: PlaceHere, part: TicketPart, ticket: TicketRecord, seen: Seen): Step {
  const { printer, standsInFor } = place;
  const { order } = part.contents;
  const { claim, printed } = seen;
  const job = part.paper ?? jobBack(ticket);
  if (part.paper?.taken) return queued(part.paper, part);
  if (job && !claim) return { do: 'claim', job };
  if (claim?.answer === 'taken' && !isForHere(ticket)) {
    return queued({ ...claim.job, taken: { at: claim.at, by: 'refused' } }, part);
  }
  if (printed) {
    return printed.isOut ? onPaper(place, ticket, seen) : brokenOff(place, part, seen);
  }
  const isCopy = part.repeated === 'certainly';
  const mayBeRepeated =
    Boolean(seen.unheard) ||
    // Whoever printed it before would have claimed it.
    (claim ? claim.answer !== 'ours' : part.repeated === 'perhaps');
  const stationLabel = headingAt(place, order.items);
  const printers = seen.situation?.printers;
  const branchName = printers && isAway(place, printers) ? printers.branchName : undefined;
  return {
    do: 'print',
    on: printer,
    order,
    options: { ...optionsFor(ticket, part, seen), stationLabel, branchName, isCopy, mayBeRepeated },
    kind: kindOf(ticket, part.contents),
    standsInFor: standsInFor?.id,
    job: claim?.answer === 'refused' ? null : job?.id,
  };
}

function onPaper(
  { printer, standsInFor, maybe }: PlaceHere,
  { orderId, accountId, wanted }: TicketRecord,
  { unheard }: Seen,
): Step {
  if (unheard) return { do: 'unqueue', ...unheard };
  const isKnown = orderId !== null || accountId === undefined;
  const end: Stop = {
    do: 'stop',
    changes: isKnown ? DONE.changes : { state: { is: 'out early' } },
  };
  // Whoever wanted it here knows where it is.
  if (standsInFor && wanted !== 'here') {
    return { ...end, tell: ['stands in', standsInFor, printer] };
  }
  return maybe ? { ...end, tell: ['which printer', printer, maybe] } : end;
}

/** Nobody knows how much came out, so another device must not print it all again. */
function brokenOff(
  place: PlaceHere,
  { contents: { order, roundLabel }, ...part }: TicketPart,
  { claim, printed, isReported }: Seen,
): Step {
  const where = headingAt(place, order.items) ?? stationAt(place) ?? place.printer.name;
  const tell: Notice = ['unprinted', where];
  const isBlank = !printed?.mayBeOut && part.repeated !== 'perhaps';
  if (claim?.answer === 'ours' && claim.job.id && isReported === undefined) {
    const problem = isBlank ? `No salió en ${where}` : LOOK_FIRST;
    return { do: 'report failure', job: claim.job.id, problem, tell };
  }
  // The service has it among its own failures.
  if (isReported) return DONE;
  const left = printed?.left.length ? printed.left : order.items;
  return {
    do: 'stop',
    changes: {
      state: {
        is: 'failed',
        problem: isBlank ? `No salió en ${where}` : `Puede no haber salido en ${where}`,
        goesOnAs: { is: 'owed' },
      },
      rest: { ...order, items: left },
      roundLabel,
      isInQueueToo: undefined,
      repeated: isBlank ? part.repeated : 'perhaps',
    },
    tell: isReported === undefined ? tell : undefined,
  };
}

const optionsFor = (
  ticket: TicketRecord,
  { contents: { roundLabel } }: TicketPart,
  { situation, now }: Seen,
): KitchenTicketOptions => ({
  tableLabel: ticket.tableLabel,
  roundLabel: ticket.isFirstRound ? null : roundLabel,
  fontSize: situation?.settings?.kitchenTicketFontSize,
  isOverdue: ageOf(ticket, now) > OVERDUE_MS,
});

const stationAt = ({ printer, standsInFor }: PlaceHere): string | null =>
  (standsInFor ? standsInFor.printStation?.trim() || standsInFor.name : printer.station?.trim()) ||
  null;

/** Whoever carries it has to know where to. */
const headingAt = (place: PlaceHere, dishes: RoutedOrder['items']) =>
  place.standsInFor ? stationAt(place) : headingOf(stationAt(place), dishes);

/** A printer that takes over for kitchen and bar is called after one of them, and makes tickets for both. */
function headingOf(own: string | null, dishes: RoutedOrder['items']): string | null {
  const ownStation = normalizeStation(own);
  if (!ownStation) return null;
  const stations = dishes.map(({ printStation }) => normalizeStation(printStation) ?? ownStation);
  const [station = ownStation, ...others] = new Set(stations);
  if (others.length > 0) return null;
  return station === ownStation ? own : station;
}

function kindOf(ticket: TicketRecord, { kind, roundLabel }: TicketContents) {
  if (kind === 'part' || roundLabel) return 'added';
  // Whoever asked for it has left out what is on paper. What was printed before a review may lack a dish.
  if (ticket.wanted || (ticket.isReviewed && ticket.repeated)) return 'again';
  // What comes back from another device isn't known here.
  return kind === 'rest' && (jobBack(ticket) || !ticket.isFirst) ? 'again' : 'first';
}

function elsewhere(
  printer: BackendPrinter,
  part: TicketPart,
  ticket: TicketRecord,
  seen: Seen,
): Step {
  const { contents } = part;
  if (!ticket.orderId) return waitLate(ticket);
  // Nobody has taken it, and this device can't print it.
  const job = jobBack(ticket);
  if (job?.id) {
    const state = { is: 'queued', job: { ...job, told: 'left' } } as const;
    return {
      do: 'stop',
      changes: { state, isLate: true },
      tell: ['left', printer.name, { ...ticket, rest: contents.order }],
    };
  }
  if (part.paper) return queued(part.paper, part);
  if (!seen.sent) {
    return {
      do: 'queue',
      at: printer,
      mayBeThere: part.mayBeThere,
      order: contents.order,
      options: {
        ...optionsFor(ticket, part, seen),
        stationLabel: headingOf(printer.printStation?.trim() || null, contents.order.items),
        isCopy: part.repeated === 'certainly',
        // The service was to queue it, and may have done so in several papers: part of a round had arrived before.
        mayBeRepeated: part.repeated === 'perhaps' || job?.id === null,
      },
    };
  }
  if (seen.sent.job) return queued(seen.sent.job, part);
  const { cause, problem } = seen.sent;
  return part.standIn
    ? here(part.standIn, part, ticket, seen)
    : postpone(ticket, seen, cause, problem);
}

/** The device that prints there has to see to it, and this one watches. */
const queued = (job: QueuedJob, { contents: { order, roundLabel } }: TicketPart): Stop => ({
  do: 'stop',
  changes: {
    state: { is: 'queued', job },
    sentBy: undefined,
    rest: order,
    roundLabel,
    isInQueueToo: undefined,
    delayedBy: undefined,
  },
});
