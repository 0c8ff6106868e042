import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { PlaceHere } from '../places/whereItPrints';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { OVERDUE_MS } from './patience';
import { DONE, postpone, type Seen, type Step, type Stop, waitLate } from './Step';
import type { Notice } from './ticketNotices';
import type { TicketContents, TicketPart } from './ticketParts';
import { ageOf, type QueuedJob, type TicketRecord } from './ticketRecords';

/** How does a part come out where it belongs, and what if it doesn't? */
export function stepAtPrinter(part: TicketPart, ticket: TicketRecord, seen: Seen): Step {
  const { place, service } = part;
  if (service && seen.queued === undefined) {
    const { at, of, isThisPart } = service;
    // Its dishes come out elsewhere, or somebody wants a paper of their own in place of the one that waits.
    if (!isThisPart || ticket.isAskedFor) {
      return { do: 'unqueue', at, of, mayComeYet: !isThisPart, isAwaited: isThisPart };
    }
    return { do: 'find', at, of, mayComeYet: place.at === 'here' };
  }
  return place.at === 'here'
    ? here(place, part, ticket, seen)
    : elsewhere(place.printer, part, ticket, seen);
}

function here(place: PlaceHere, part: TicketPart, ticket: TicketRecord, seen: Seen): Step {
  const { printer, standsInFor } = place;
  const { order } = part.contents;
  const { claim, printed } = seen;
  const job = seen.queued ?? ticket.job;
  if (job && !claim) return { do: 'claim', job };
  if (claim?.answer === 'taken' && !ticket.isWantedHere) {
    return queued({ ...claim.job, takenAt: claim.at, isRefused: true }, part);
  }
  if (printed) {
    return printed.isOut ? onPaper(place, part, ticket, seen) : brokenOff(place, part, seen);
  }
  const isCopy = ticket.isReprint && order.items.every(({ id }) => seen.house?.onPaper.has(id));
  const mayBeRepeated =
    Boolean(seen.unheard) ||
    // Whoever printed it before would have claimed it.
    (claim ? claim.answer !== 'ours' : part.mayBeOut) ||
    (ticket.isReprint && !isCopy);
  const stationLabel = stationAt(place);
  return {
    do: 'print',
    on: printer,
    order,
    options: { ...optionsFor(ticket, part, seen), stationLabel, isCopy, mayBeRepeated },
    kind: kindOf(ticket, part.contents),
    standsInFor: standsInFor?.id,
    job: claim?.answer === 'refused' ? null : job?.id,
  };
}

function onPaper(
  { printer, standsInFor, maybe }: PlaceHere,
  { service }: TicketPart,
  { orderId, accountId, isWantedHere, isAskedFor }: TicketRecord,
  { queued: job, printed, unheard }: Seen,
): Step {
  // The service may queue it yet.
  if (service && job?.id === null) {
    return { do: 'unqueue', ...service, mayComeYet: true, isAwaited: false };
  }
  if (unheard) return { do: 'unqueue', ...unheard, isAwaited: false };
  const isKnown = orderId !== null || accountId === undefined;
  const end: Stop = {
    do: 'stop',
    changes: isKnown ? DONE.changes : { step: 'owed', isOut: true },
    cameOutBefore: !printed?.isNew,
  };
  // Whoever wanted it here knows where it is.
  if (standsInFor && !(isWantedHere && isAskedFor)) {
    return { ...end, tell: ['stands in', standsInFor] };
  }
  return maybe ? { ...end, tell: ['which printer', printer, maybe] } : end;
}

/** Nobody knows how much came out, so another device must not print it all again. */
function brokenOff(
  place: PlaceHere,
  { contents: { order, roundLabel }, ...part }: TicketPart,
  { claim, printed, isReported }: Seen,
): Step {
  const where = stationAt(place) ?? place.printer.name;
  const tell: Notice = ['unprinted', where];
  if (claim?.answer === 'ours' && claim.job.id && isReported === undefined) {
    return { do: 'report failure', job: claim.job.id, tell };
  }
  // The service has it among its own failures.
  if (isReported) return DONE;
  const mayBeOut = printed?.mayBeOut || part.mayBeOut;
  const left = printed?.left.length ? printed.left : order.items;
  return {
    do: 'stop',
    changes: {
      step: 'failed',
      rest: { ...order, items: left },
      roundLabel,
      isInQueueToo: undefined,
      job: undefined,
      problem: mayBeOut ? `Puede no haber salido en ${where}` : `No salió en ${where}`,
      mayBeOut,
    },
    tell: isReported === undefined ? tell : undefined,
  };
}

const optionsFor = (
  ticket: TicketRecord,
  { contents: { roundLabel } }: TicketPart,
  { house, now }: Seen,
): KitchenTicketOptions => ({
  tableLabel: ticket.tableLabel,
  roundLabel,
  fontSize: house?.settings?.kitchenTicketFontSize,
  isOverdue: ageOf(ticket, now) > OVERDUE_MS,
});

/** Whoever carries it has to know where to. */
const stationAt = ({ printer, standsInFor }: PlaceHere): string | null =>
  (standsInFor ? standsInFor.printStation?.trim() || standsInFor.name : printer.station?.trim()) ||
  null;

function kindOf({ isReprint, isFirst, job }: TicketRecord, { kind, roundLabel }: TicketContents) {
  if (isReprint) return 'again';
  if (kind === 'part' || roundLabel) return 'added';
  // What comes back from another device isn't known here.
  return kind === 'rest' && (job || !isFirst) ? 'again' : 'first';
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
  if (ticket.job?.id) {
    const changes = { step: 'queued', job: { ...ticket.job, isToldLeft: true } } as const;
    return { do: 'stop', changes, tell: ['left', printer.name] };
  }
  if (seen.queued) return queued(seen.queued, part);
  if (!seen.sent) {
    const mayBeRepeated = ticket.isReprint || part.mayBeOut;
    return {
      do: 'queue',
      at: printer,
      // Some services queue first tickets by themselves, and an answer may have got lost.
      mayBeThere: contents.kind === 'order' && !ticket.isAskedFor,
      order: contents.order,
      options: {
        ...optionsFor(ticket, part, seen),
        stationLabel: printer.printStation?.trim() || null,
        mayBeRepeated,
      },
    };
  }
  if (seen.sent.job) {
    // Whoever has read that it didn't arrive hears of it again once it is on paper.
    return { ...queued(seen.sent.job, part), sentTo: ticket.isLate ? undefined : printer.name };
  }
  const { cause, problem } = seen.sent;
  return part.standIn
    ? here(part.standIn, part, ticket, seen)
    : postpone(ticket, seen, cause, problem);
}

/** The device that prints there has to see to it, and this one watches. */
const queued = (job: QueuedJob, { contents: { order, roundLabel } }: TicketPart): Stop => ({
  do: 'stop',
  changes: {
    step: 'queued',
    job,
    sentBy: undefined,
    rest: order,
    roundLabel,
    isInQueueToo: undefined,
    isHeldBack: undefined,
    problem: undefined,
  },
});
