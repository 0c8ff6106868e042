import { withinLimit } from '@/core/api/timeLimit';
import { mayBeDone } from '@/core/errors/failedWrite';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { isAllOut, isOwed } from '../paired-printers/kitchenPrintRecord';
import { printKitchen } from '../paired-printers/printKitchen';
import { askWhichPrinter } from '../places/askWhichPrinter';
import { silentPrinters } from '../places/silentPrinters';
import {
  type House,
  type Place,
  type PlaceHere,
  type PlaceInQueue,
  placesOfDishes,
} from '../places/whereItPrints';
import { type Claim, claimJob } from '../print-jobs/claimJob';
import { markPrintJobFailed } from '../print-jobs/printJobsApi';
import { queuePaper } from '../print-jobs/queuePaper';
import { reportPaper } from '../print-jobs/reportPaper';
import { findServersTicket, jobsAt } from '../print-jobs/serversTicket';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { DONE, type Outcome } from './Outcome';
import { postpone } from './postpone';
import type { TicketContents } from './ticketContents';
import { tellLeft, tellOfStandIn, tellUnprinted } from './ticketNotices';
import { changeTicket, noteOnPaper, type QueuedJob, type TicketRecord } from './ticketRecords';

/** The kitchen waits for its ticket. */
const CLAIM_MS = 5000;
const LOOK_MS = 2500;

export type Delivery = {
  ticket: TicketRecord;
  /** With the dishes of one printer. */
  contents: TicketContents;
  options: KitchenTicketOptions;
  house: House;
  /** Where the service has queued it by itself. */
  job?: QueuedJob;
};

/** Prints a ticket on a printer of this device, or leaves it to the device that prints for another one. */
export const deliverTicket = (delivery: Delivery, place: Place): Promise<Outcome> =>
  place.at === 'here' ? printHere(delivery, place) : sendAway(delivery, place);

async function printHere(
  { ticket, contents, options, job = ticket.job }: Delivery,
  { printer, standsInFor, maybe }: PlaceHere,
  mayBeQueued = false,
): Promise<Outcome> {
  const { order, roundLabel } = contents;
  const claim = job && (await claimInTime(job, ticket.branchId));
  if (job && claim === 'taken' && !ticket.isWantedHere) {
    const refused: QueuedJob = { ...job, takenAt: Date.now(), isRefused: true };
    return { step: 'queued', job: refused, rest: order, roundLabel, problem: undefined };
  }
  await changeTicket(ticket.id, (known) => known && { ...known, step: 'printing' });
  const isCopy = ticket.isReprint && isAllOut(order.items);
  const station = standsInFor ? nameOf(standsInFor) : printer.station?.trim();
  let isPrinting = false;
  let { mayBeOut } = ticket;
  const isOut = await printKitchen(printer, {
    onTicket: () => {
      isPrinting = true;
    },
    onDoubt: () => {
      mayBeOut = true;
    },
    order,
    options: {
      ...options,
      stationLabel: station || null,
      isCopy,
      mayBeRepeated:
        mayBeQueued ||
        // Whoever printed it before would have claimed it.
        (claim === undefined ? mayBeOut : claim !== 'ours') ||
        (ticket.isReprint && !isCopy),
    },
    kind: kindOf(ticket, contents),
    standsInFor: standsInFor?.id,
  });
  const reporting = job?.id ? report(job.id, isOut, claim, ticket.branchId) : false;
  if (isOut) {
    // The sale still has to reach the kitchen's screens.
    if (!ticket.orderId) await noteOnPaper(ticket.id, order.items);
    // Whoever wanted it here knows where it is.
    if (standsInFor && !(ticket.isWantedHere && ticket.isAskedFor)) tellOfStandIn(standsInFor);
    if (maybe) askWhichPrinter(printer, maybe);
    return { step: 'done', cameOutBefore: !isPrinting };
  }
  // Nobody knows how much came out, so another device must not print it all again.
  const place = station || printer.name;
  tellUnprinted(place);
  // The service has it among its own failures.
  if (await reporting) return DONE;
  const left = order.items.filter((item) => isOwed([item]));
  const rest = { ...order, items: left.length > 0 ? left : order.items };
  const problem = mayBeOut ? `Puede no haber salido en ${place}` : `No salió en ${place}`;
  return { step: 'failed', rest, roundLabel, job: undefined, problem, mayBeOut };
}

const nameOf = ({ name, printStation }: BackendPrinter) => printStation?.trim() || name;

function kindOf({ isReprint, isFirst, job }: TicketRecord, { kind, roundLabel }: TicketContents) {
  if (isReprint) return 'again';
  if (kind === 'part' || roundLabel) return 'added';
  // What comes back from another device isn't known here.
  return kind === 'rest' && (job || !isFirst) ? 'again' : 'first';
}

const claimInTime = async ({ id }: QueuedJob, branchId: string | null): Promise<Claim> =>
  id === null
    ? 'unanswered'
    : withinLimit(claimJob(id, branchId), { milliseconds: CLAIM_MS }).catch(() => 'unanswered');

/** Answers whether the service knows what became of it. */
async function report(
  jobId: string,
  isOut: boolean,
  claim: Claim | undefined,
  branchId: string | null,
) {
  if (isOut) return claim !== 'refused' && reportPaper(jobId, branchId);
  if (claim !== 'ours') return false;
  return markPrintJobFailed(jobId, undefined, { branchId }).then(Boolean, () => false);
}

async function sendAway(delivery: Delivery, { printer }: PlaceInQueue): Promise<Outcome> {
  const { ticket, contents, house, job } = delivery;
  const { order } = contents;
  // Nobody has taken it, and this device can't print it.
  if (ticket.job?.id) {
    tellLeft(printer.name);
    return { step: 'queued', job: { ...ticket.job, isToldLeft: true } };
  }
  silentPrinters.noteTry(printer.id);
  const queued = (ownJob: QueuedJob): Outcome => ({
    step: 'queued',
    job: ownJob,
    rest: order,
    roundLabel: contents.roundLabel,
    problem: undefined,
    sentTo: printer.name,
  });
  if (job) return { ...queued(job), sentTo: undefined };
  const known = await findOther(delivery, printer);
  const sent = known ? { ok: true as const, job: known } : await send(delivery, printer);
  if (!sent.ok) {
    const [standIn] = placesOfDishes(order.items, { ...house, queue: 'unreachable' });
    return standIn?.place?.at === 'here'
      ? printHere(delivery, standIn.place, mayBeDone(sent.cause))
      : postpone(ticket, sent.cause, sent.error);
  }
  const outcome = queued(queuedJob(printer, sent.job.id));
  // Whoever has read that it didn't arrive hears of it again once it is on paper.
  return ticket.isLate ? { ...outcome, sentTo: undefined } : outcome;
}

async function send({ ticket, contents, options }: Delivery, printer: BackendPrinter) {
  const { order } = contents;
  const stationLabel = printer.printStation?.trim() || null;
  const mayBeRepeated = ticket.isReprint || ticket.mayBeOut;
  const document = await kitchenTicketOf(order, { ...options, stationLabel, mayBeRepeated });
  const paper = { orderId: order.id, branchId: ticket.branchId, document };
  return queuePaper(printer, { kind: 'kitchen', ...paper });
}

/** Some services queue first tickets by themselves, and an answer may have got lost. */
async function findOther({ ticket, contents }: Delivery, { id }: BackendPrinter) {
  if (contents.kind !== 'order' || ticket.isAskedFor) return null;
  const reading = withinLimit(jobsAt(id, ticket.branchId), { milliseconds: LOOK_MS });
  return findServersTicket(await reading.catch(() => []), { orderId: contents.order.id });
}

export const queuedJob = ({ id, name }: BackendPrinter, jobId: string | null): QueuedJob => ({
  id: jobId,
  printerId: id,
  printerName: name,
  queuedAt: Date.now(),
});
