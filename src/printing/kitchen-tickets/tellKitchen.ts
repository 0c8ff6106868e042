import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { reportLeftPapers } from '../print-jobs/reportPaper';
import { tellQueued } from '../receipts/tellQueued';
import { maySeePrinters } from '../server-printers/seePrinters';
import { afterReview } from './afterReview';
import { bring } from './bring';
import { handToItsSale } from './handToItsSale';
import { ifSentOn } from './ifSentOn';
import type { Verdict } from './judgeQueued';
import { DONE, type Outcome } from './Outcome';
import { ownTickets } from './ownTickets';
import { LOOK_AGAIN_MS } from './patience';
import { postpone } from './postpone';
import { tellArrived, tellUncertain } from './ticketNotices';
import {
  ageOf,
  changeTicket,
  NEWS_MS,
  type NewTicket,
  openTickets,
  oweTicket,
  type QueuedJob,
  settleTicket,
  type TicketRecord,
} from './ticketRecords';
import { type QueuedTicket, watchQueued } from './watchQueued';

/*
 * The way of a ticket from the sale to the cook. It is on the device before anything is printed or sent,
 * goes on after a restart, and ends once, whoever asks for it again:
 *
 *   owed ──> printing ──> done       a printer of this device has it
 *     │         └───────> failed     it stands under "Sin imprimir" until somebody sees to it
 *     ├────> queued ────> done       another device has printed it, or people know that it may not have
 *     │         └───────> owed       nobody there takes it
 *     └─────────────────> done       nobody wants it on paper
 *
 * Where several printers have something to make of it, each has a record of its own. While its order waits for a
 * review it stays owed.
 */

const AGAIN_AFTER_MS = 10_000;

/** What became of the tickets of one order. */
type Brought = {
  /** The printers of other devices that have them now, for who tells people of other papers, too. */
  sentTo: string[];
  queued: TicketRecord[];
  /** On each of its printers. */
  isSettled: boolean;
  cameOutBefore: boolean;
  isNowhere: boolean;
};

/** Sees to it that the kitchen gets a ticket, and tells people where it is or what went wrong. */
export async function tellKitchen(news: NewTicket) {
  const { sentTo } = await bringNew(news);
  tellQueued({ ticketAt: sentTo });
}

const bringNew = (news: NewTicket) =>
  ownTickets.tell(news.orderId, oweTicket(news).then(bringTicket));

export async function bringTicket(id: string): Promise<Brought> {
  const { ticket, outcome, others } = await bringOne(id);
  const { step, sentTo, cameOutBefore = false, isNowhere = false } = outcome;
  // People have read that the kitchen doesn't have it, and wait for better news.
  if (step === 'queued' && ticket?.isLate) watchQueued(actOnVerdict, LOOK_AGAIN_MS);
  const own: Brought = {
    sentTo: sentTo ? [sentTo] : [],
    queued: ticket?.step === 'queued' ? [ticket] : [],
    isSettled: ['queued', 'done'].includes(step),
    cameOutBefore,
    isNowhere,
  };
  const brought = [own, ...(await Promise.all(others))];
  return {
    sentTo: brought.flatMap((one) => one.sentTo),
    queued: brought.flatMap((one) => one.queued),
    isSettled: brought.every((one) => one.isSettled),
    cameOutBefore: brought.every((one) => one.cameOutBefore),
    isNowhere,
  };
}

const bringOne = (id: string) =>
  // Another window of the app may be at it.
  keyValueStore.exclusively(`kova-kitchen-ticket/${id}`, async () => {
    const ticket = await changeTicket(id, failIfCutOff);
    const others: Promise<Brought>[] = [];
    if (ticket?.step !== 'owed') return { ticket, outcome: DONE, others };
    const bringOthers = (ids: readonly string[]) => others.push(...ids.map(bringTicket));
    const bringSale = (sale: NewTicket) => others.push(bringNew(sale));
    const isOld = !ticket.isAskedFor && ageOf(ticket) > NEWS_MS;
    const bringing = () => {
      if (ticket.onlineOrderId) return handToItsSale(ticket, ticket.onlineOrderId, bringSale);
      if (ticket.isInDoubt) return ifSentOn(ticket, bringSale);
      return bringUnlessHeld(ticket, bringOthers);
    };
    const outcome: Outcome = isOld
      ? DONE
      : await bringing().catch((error) => postpone(ticket, error));
    const { sentTo, cameOutBefore, isNowhere, ...changes } = outcome;
    const changed =
      outcome.step === 'done'
        ? await settleTicket(id)
        : await changeTicket(id, (known) => known && { ...known, ...changes });
    if (outcome.step === 'owed' && (ticket.orderId || ticket.onlineOrderId)) bringLater();
    if (outcome.step === 'queued') watchQueued(actOnVerdict);
    return { ticket: changed, outcome, others };
  });

async function actOnVerdict({ id, job }: QueuedTicket, verdict: Verdict) {
  let isAwaited = false;
  const ticket = await changeTicket(id, (known) => {
    // Somebody may have had it printed since the look.
    isAwaited = known?.step === 'queued';
    return known && isAwaited ? afterLook(known, job, verdict) : known;
  });
  if (!ticket || !isAwaited) return;
  if (verdict === 'uncertain') {
    const hasPrinter = useThermalPrinters.getState().printers.length > 0;
    tellUncertain(ticket, hasPrinter ? () => void printQueuedHere(ticket) : undefined);
  }
  if (ticket.step === 'owed') await bringTicket(id);
  if (verdict === 'done' && (job.isToldLeft || ticket.isLate)) await tellArrived('impresora');
  if (['uncertain', 'done', 'discarded'].includes(verdict)) await settleTicket(id);
}

function afterLook(ticket: TicketRecord, job: QueuedJob, verdict: Verdict): TicketRecord {
  if (verdict === 'left') return { ...ticket, job, step: 'owed' };
  if (verdict === 'ours') return { ...ticket, job, step: 'owed', isWantedHere: true };
  if (verdict === 'taken')
    return { ...ticket, job: { ...job, takenAt: job.takenAt ?? Date.now() } };
  return ticket.job?.id === job.id ? ticket : { ...ticket, job };
}

/** For people who don't want to wait for another device, or know that nothing came out there. */
export async function printQueuedHere(ticket: TicketRecord) {
  const wanted = { ...ticket, step: 'owed', isAskedFor: true, isWantedHere: true } as const;
  await changeTicket(ticket.id, () => wanted);
  await bringTicket(ticket.id);
}

const bringUnlessHeld = async (...[ticket, bringOthers]: Parameters<typeof bring>) =>
  (ticket.isHeldBack && !ticket.isAskedFor && (await afterReview(ticket))) ||
  bring(ticket, bringOthers);

/** The app was closed over the printer, and only people can see whether the ticket came out. */
const failIfCutOff = (known: TicketRecord | null): TicketRecord | null =>
  known?.step === 'printing'
    ? { ...known, step: 'failed', mayBeOut: true, problem: 'La app se cerró mientras se imprimía' }
    : known;

/** For people who have seen to the printer. */
export async function bringFailedTicket(id: string) {
  await changeTicket(id, (known) => known && { ...known, step: 'owed', isAskedFor: true });
  const { sentTo } = await bringTicket(id);
  tellQueued({ ticketAt: sentTo });
}

let timer: ReturnType<typeof setTimeout> | undefined;
onClearUser(stopTimer);

function stopTimer() {
  clearTimeout(timer);
  timer = undefined;
}

/** In a rush, no ticket puts off those before it. */
function bringLater() {
  timer ??= setTimeout(() => {
    stopTimer();
    void bringOwedTickets();
  }, AGAIN_AFTER_MS);
}

/** Those that were under way when the app was closed, or when the network went away. */
export async function bringOwedTickets() {
  void reportLeftPapers();
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  for (const ticket of await openTickets()) {
    const isMine = ticket.tenantId === tenantId && maySeePrinters(ticket.branchId);
    if (ticket.step === 'queued') watchQueued(actOnVerdict, 0);
    if (['queued', 'failed'].includes(ticket.step) || !isMine) continue;
    const { sentTo } = await bringTicket(ticket.id);
    tellQueued({ ticketAt: sentTo });
  }
}
