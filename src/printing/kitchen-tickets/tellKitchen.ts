import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { reportLeftPapers } from '../print-jobs/reportPaper';
import { tellQueued } from '../receipts/tellQueued';
import { maySeePrinters } from '../server-printers/seePrinters';
import { nextStep } from './nextStep';
import { ownTickets } from './ownTickets';
import { LOOK_AGAIN_MS, TRY_AGAIN_MS } from './patience';
import { postpone, type Seen, type Stop, WAIT } from './Step';
import { takeStep } from './takeStep';
import { tellPeople } from './ticketNotices';
import {
  changeTicket,
  findTicket,
  type NewTicket,
  openTickets,
  oweTicket,
  settleTicket,
  type TicketRecord,
} from './ticketRecords';
import { watchQueued } from './watchQueued';

/** What became of a ticket, with all its parts. */
type Brought = {
  /** The printers of other devices that have it now, for who tells people of other papers, too. */
  sentTo: string[];
  queued: TicketRecord[];
  /** On each of its printers. */
  isSettled: boolean;
  cameOutBefore: boolean;
  isNowhere: boolean;
};

/** Starts what goes on beside a ticket, which doesn't wait for it. */
type Beside = (bringing: Promise<Brought>) => void;

/** Sees to it that the kitchen gets a ticket, and tells people where it is or what went wrong. */
export async function tellKitchen(news: NewTicket) {
  const { sentTo } = await bringNew(news);
  tellQueued({ ticketAt: sentTo });
}

const bringNew = (news: NewTicket) =>
  ownTickets.during(
    news.orderId,
    oweTicket(news).then((id) => bringTicket(id)),
  );

/** Takes a ticket as far as it gets by now, and sees to it that somebody comes back to it. */
export async function bringTicket(id: string, known?: Pick<Seen, 'house'>): Promise<Brought> {
  const others: Promise<Brought>[] = [];
  const beside: Beside = (bringing) => void others.push(bringing);
  // Another window of the app may be at it.
  const own = await keyValueStore.exclusively(`kova-kitchen-ticket/${id}`, async () => {
    const ticket = await findTicket(id);
    const stop: Stop = ticket
      ? await takeSteps(ticket, known, beside).catch((cause) => afterStumble(ticket, cause))
      : { do: 'stop' };
    if (stop.instead) beside(bringNew(stop.instead));
    return noteStop(id, stop);
  });
  const all = [own, ...(await Promise.all(others))];
  return {
    sentTo: all.flatMap((one) => one.sentTo),
    queued: all.flatMap((one) => one.queued),
    isSettled: all.every((one) => one.isSettled),
    cameOutBefore: all.every((one) => one.cameOutBefore),
    isNowhere: own.isNowhere,
  };
}

async function takeSteps(
  ticket: TicketRecord,
  known: Pick<Seen, 'house'> | undefined,
  beside: Beside,
): Promise<Stop> {
  const now = Date.now();
  let found: Partial<Seen> = { ...known };
  for (;;) {
    const seen = { ...found, now, isSignedIn: isSignedIn() };
    const step = nextStep(ticket, seen);
    if (step.tell) await tellPeople(step.tell);
    if (step.do === 'stop') return step;
    found = { ...found, ...(await takeStep(step, ticket, seen)) };
    if (step.do !== 'divide') continue;
    // They print what this one has found.
    const house = seen.house && { ...seen.house, order: undefined };
    for (const { id } of step.others) beside(bringTicket(id, { house }));
  }
}

const isSignedIn = () => useCurrentUserStore.getState().user !== null;

async function afterStumble(ticket: TicketRecord, cause: unknown): Promise<Stop> {
  // Whoever has read that a web order may not be accepted doesn't expect it in the kitchen.
  if (ticket.onlineOrderId && ticket.mayBeOut) return WAIT;
  const stop = postpone(ticket, { isSignedIn: isSignedIn() }, cause);
  if (stop.tell) await tellPeople(stop.tell);
  return stop;
}

async function noteStop(id: string, stop: Stop): Promise<Brought> {
  const { changes, sentTo, cameOutBefore = false, isNowhere = false } = stop;
  const ticket =
    changes?.step === 'done'
      ? await settleTicket(id)
      : await changeTicket(id, (known) => (known && changes ? { ...known, ...changes } : known));
  // One that the service doesn't have goes on with its upload.
  if (changes?.step === 'owed' && (ticket?.orderId || ticket?.onlineOrderId)) bringLater();
  // People have read that the kitchen doesn't have it, and wait for better news.
  if (changes?.step === 'queued')
    watchQueued(bringTicket, ticket?.isLate ? LOOK_AGAIN_MS : undefined);
  return {
    sentTo: sentTo ? [sentTo] : [],
    queued: ticket?.step === 'queued' ? [ticket] : [],
    isSettled: !changes || ['queued', 'done'].includes(changes.step),
    cameOutBefore,
    isNowhere,
  };
}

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
  }, TRY_AGAIN_MS);
}

/** Those that were under way when the app was closed, or when the network went away. */
export async function bringOwedTickets() {
  void reportLeftPapers();
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  for (const ticket of await openTickets()) {
    const isMine = ticket.tenantId === tenantId && maySeePrinters(ticket.branchId);
    if (ticket.step === 'queued') watchQueued(bringTicket, 0);
    if (['queued', 'failed'].includes(ticket.step) || !isMine) continue;
    const { sentTo } = await ownTickets.during(ticket.orderId, bringTicket(ticket.id));
    tellQueued({ ticketAt: sentTo });
  }
}
