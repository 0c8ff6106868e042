import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { tellQueued } from '../orders/tellQueued';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { maySeePrinters } from '../server-printers/seePrinters';
import { afterReview } from './afterReview';
import { bring } from './bring';
import type { Verdict } from './judgeQueued';
import { DONE, type Outcome } from './Outcome';
import { postpone } from './postpone';
import { tellUncertain } from './ticketNotices';
import {
  ageOf,
  changeTicket,
  NEWS_MS,
  type NewTicket,
  openTickets,
  oweTicket,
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
export type Brought = {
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
  const { sentTo } = await bringTicket(await oweTicket(news));
  tellQueued({ ticketAt: sentTo });
}

export async function bringTicket(id: string): Promise<Brought> {
  const { ticket, outcome } = await bringOne(id);
  const { step, sentTo, cameOutBefore = false, isNowhere = false, others = [] } = outcome;
  const own: Brought = {
    sentTo: sentTo ? [sentTo] : [],
    queued: ticket?.step === 'queued' ? [ticket] : [],
    isSettled: ['queued', 'done'].includes(step),
    cameOutBefore,
    isNowhere,
  };
  const brought = [own, ...(await Promise.all(others.map(bringTicket)))];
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
    if (ticket?.step !== 'owed') return { ticket, outcome: DONE };
    const isOld = !ticket.isAskedFor && ageOf(ticket) > NEWS_MS;
    const outcome: Outcome = isOld
      ? DONE
      : await bringUnlessHeld(ticket).catch((error) => postpone(ticket, error));
    const { sentTo, cameOutBefore, isNowhere, others, ...changes } = outcome;
    const changed =
      outcome.step === 'done'
        ? await settleTicket(id)
        : await changeTicket(id, (known) => known && { ...known, ...changes });
    if (outcome.step === 'owed' && ticket.orderId) bringLater();
    if (outcome.step === 'queued') watchQueued(actOnVerdict);
    return { ticket: changed, outcome };
  });

async function actOnVerdict(ticket: QueuedTicket, verdict: Verdict) {
  const { id, job } = ticket;
  if (verdict === 'waiting' || verdict === 'taken') {
    const takenAt = job.takenAt ?? (verdict === 'taken' ? Date.now() : undefined);
    const isNews = (known: TicketRecord) =>
      known.job?.id !== job.id || known.job.takenAt !== takenAt;
    await changeTicket(id, (known) =>
      known && isNews(known) ? { ...known, job: { ...job, takenAt } } : known,
    );
    return;
  }
  if (verdict === 'ours') return printHere(ticket);
  if (verdict === 'left') {
    await changeTicket(id, (known) => known && { ...known, job, step: 'owed' });
    await bringTicket(id);
    return;
  }
  if (verdict === 'uncertain') {
    const hasPrinter = useThermalPrinters.getState().printers.length > 0;
    tellUncertain(ticket, hasPrinter ? () => void printQueuedHere(ticket) : undefined);
  }
  await settleTicket(id);
}

/** For people who don't want to wait for another device, or know that nothing came out there. */
export const printQueuedHere = (ticket: TicketRecord) => printHere({ ...ticket, isAskedFor: true });

async function printHere(ticket: TicketRecord) {
  await changeTicket(ticket.id, () => ({ ...ticket, step: 'owed', isWantedHere: true }));
  await bringTicket(ticket.id);
}

const bringUnlessHeld = async (ticket: TicketRecord) =>
  (ticket.isHeldBack && !ticket.isAskedFor && (await afterReview(ticket))) || bring(ticket);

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
onClearUser(() => clearTimeout(timer));

function bringLater() {
  clearTimeout(timer);
  timer = setTimeout(() => void bringOwedTickets(), AGAIN_AFTER_MS);
}

/** Those that were under way when the app was closed, or when the network went away. */
export async function bringOwedTickets() {
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  for (const ticket of await openTickets()) {
    const isMine = ticket.tenantId === tenantId && maySeePrinters(ticket.branchId);
    if (ticket.step === 'queued') watchQueued(actOnVerdict, 0);
    if (['queued', 'failed'].includes(ticket.step) || !isMine) continue;
    const { sentTo } = await bringTicket(ticket.id);
    tellQueued({ ticketAt: sentTo });
  }
}
