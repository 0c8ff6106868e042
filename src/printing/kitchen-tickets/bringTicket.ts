import { serviceNow } from '@/core/dates/serviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { stillToCook } from '@/domain/orders/dishesLeft';
import { silentPrinters } from '../places/silentPrinters';
import { reportLeftPapers } from '../print-jobs/reportPaper';
import { maySeePrinters } from '../server-printers/seePrinters';
import { carryOut } from './carryOut';
import { nextStep } from './nextStep';
import { ownTickets } from './ownTickets';
import { LOOK_AGAIN_MS, TRY_AGAIN_MS } from './patience';
import { postpone, type Seen, type Stop, WAIT } from './Step';
import {
  isQueued,
  isWaiting,
  type NewTicket,
  type QueuedTicket,
  type TicketRecord,
} from './TicketRecord';
import { tellPeople } from './ticketNotices';
import {
  atTicket,
  changeTicket,
  findTicket,
  oweTicket,
  recallTickets,
  settleTicket,
} from './ticketRecords';
import { watchQueued } from './watchQueued';

/** What became of a ticket, with all its parts. */
type Brought = {
  /** Those that other devices have to print. */
  queued: QueuedTicket[];
  /** On each of its printers. */
  isSettled: boolean;
  isNowhere: boolean;
};

/** Starts what goes on beside a ticket, which doesn't wait for it. */
type Beside = (bringing: Promise<Brought>) => void;

/** Sees to it that the kitchen gets a ticket. People hear of it only where it doesn't come out. */
export const bringNewTicket = (news: NewTicket) =>
  ownTickets.during(
    news.orderId,
    oweTicket(news).then((id) => bringTicket(id)),
  );

/** What was seen of the ticket that this one is a part of. */
type Known = Pick<Seen, 'situation' | 'papers'>;

/** Takes a ticket as far as it gets by now, and sees to it that somebody comes back to it. */
export async function bringTicket(id: string, known?: Known): Promise<Brought> {
  const others: Promise<Brought>[] = [];
  const beside: Beside = (bringing) => void others.push(bringing);
  const own = await atTicket(id, async () => {
    const ticket = withoutGivenBack(await findTicket(id));
    const stop: Stop = ticket
      ? await carryOutSteps(ticket, known, beside).catch((cause) => afterStumble(ticket, cause))
      : { do: 'stop' };
    if (stop.instead) beside(bringNewTicket(stop.instead));
    return noteStop(id, stop);
  });
  const all = [own, ...(await Promise.all(others))];
  return {
    queued: all.flatMap((one) => one.queued),
    isSettled: all.every((one) => one.isSettled),
    isNowhere: own.isNowhere,
  };
}

/** Its guests may have given some of it back while it waited. */
const withoutGivenBack = (ticket: TicketRecord | null) =>
  ticket?.rest ? { ...ticket, rest: stillToCook(ticket.rest) } : ticket;

async function carryOutSteps(
  ticket: TicketRecord,
  known: Known | undefined,
  beside: Beside,
): Promise<Stop> {
  const now = serviceNow();
  let found: Partial<Seen> = { ...known };
  for (;;) {
    const seen = { ...found, now, isSignedIn: isSignedIn() };
    const step = nextStep(ticket, seen);
    if (step.tell) await tellPeople(step.tell);
    if (step.do === 'stop') return step;
    found = { ...found, ...(await carryOut(step, ticket, seen)) };
    if (step.do !== 'divide') continue;
    // They print what this one has found.
    const situation = seen.situation && { ...seen.situation, order: undefined };
    for (const { id } of step.others) beside(bringTicket(id, { situation, papers: seen.papers }));
  }
}

const isSignedIn = () => useCurrentUserStore.getState().user !== null;

async function afterStumble(ticket: TicketRecord, cause: unknown): Promise<Stop> {
  // Whoever has read that a web order may not be accepted doesn't expect it in the kitchen.
  if (ticket.state.is === 'accepting' && ticket.repeated) return WAIT;
  const stop = postpone(ticket, { isSignedIn: isSignedIn() }, cause);
  if (stop.tell) await tellPeople(stop.tell);
  return stop;
}

async function noteStop(id: string, stop: Stop): Promise<Brought> {
  const { changes, isNowhere = false } = stop;
  const ticket =
    changes?.state?.is === 'done'
      ? await settleTicket(id)
      : await changeTicket(id, (known) => (known && changes ? { ...known, ...changes } : known));
  const state = ticket?.state;
  // One that the service doesn't have goes on with its upload.
  const isKnown = Boolean(ticket?.orderId) || state?.is === 'accepting';
  if (changes && state && isWaiting(state) && isKnown) bringLater();
  // People have read that the kitchen doesn't have it, and wait for better news.
  if (changes && state?.is === 'queued') {
    silentPrinters.noteTry(state.job.printerId);
    watchQueued(bringTicket, ticket?.isLate ? LOOK_AGAIN_MS : undefined);
  }
  return {
    queued: ticket && isQueued(ticket) ? [ticket] : [],
    isSettled: !changes || state?.is === 'queued' || state?.is === 'done',
    isNowhere,
  };
}

/** For people who have seen to the printer. */
export async function bringFailedTicket(id: string): Promise<Brought> {
  await changeTicket(id, (known) =>
    known?.state.is === 'failed'
      ? {
          ...known,
          state: known.state.goesOnAs,
          delayedBy: known.state.problem,
          wanted: known.wanted ?? 'anywhere',
        }
      : known && { ...known, wanted: known.wanted ?? 'anywhere' },
  );
  return bringTicket(id);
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
  }, TRY_AGAIN_MS);
}

/** Those that were under way when the app was closed, or when the network went away. */
export async function bringOwedTickets() {
  void reportLeftPapers();
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  for (const ticket of await recallTickets()) {
    const isMine = ticket.tenantId === tenantId && maySeePrinters(ticket.branchId);
    if (isQueued(ticket)) watchQueued(bringTicket, 0);
    if (isQueued(ticket) || ticket.state.is === 'failed' || !isMine) continue;
    await ownTickets.during(ticket.orderId, bringTicket(ticket.id));
  }
}
