import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { reportLeftPapers } from '../print-jobs/reportPaper';
import { tellQueued } from '../receipts/tellQueued';
import { maySeePrinters } from '../server-printers/seePrinters';
import { nextStep } from './nextStep';
import { ownTickets } from './ownTickets';
import { LOOK_AGAIN_MS } from './patience';
<<<<<<< Updated upstream
import { postpone, type Rest, type Seen, WAIT } from './Step';
import { takeStep } from './takeStep';
import { tellPeople } from './ticketNotices';
=======
import { postpone } from './postpone';
import { tellArrived, tellUncertain, withdrawUnreached } from './ticketNotices';
>>>>>>> Stashed changes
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
  ownTickets.tell(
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
    const rest: Rest = ticket
      ? await takeSteps(ticket, known, beside).catch((cause) => afterStumble(ticket, cause))
      : { do: 'rest' };
    if (rest.instead) beside(bringNew(rest.instead));
    return noteRest(id, rest);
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
): Promise<Rest> {
  const now = Date.now();
  let found: Partial<Seen> = { ...known };
  for (;;) {
    const seen = { ...found, now, isSignedIn: isSignedIn() };
    const step = nextStep(ticket, seen);
    if (step.tell) await tellPeople(step.tell);
    if (step.do === 'rest') return step;
    found = { ...found, ...(await takeStep(step, ticket, seen)) };
    if (step.do !== 'divide') continue;
    // They print what this one has found.
    const house = seen.house && { ...seen.house, order: undefined };
    for (const { id } of step.others) beside(bringTicket(id, { house }));
  }
}

const isSignedIn = () => useCurrentUserStore.getState().user !== null;

async function afterStumble(ticket: TicketRecord, cause: unknown): Promise<Rest> {
  // Whoever has read that a web order may not be accepted doesn't expect it in the kitchen.
  if (ticket.onlineOrderId && ticket.mayBeOut) return WAIT;
  const rest = postpone(ticket, { isSignedIn: isSignedIn() }, cause);
  if (rest.tell) await tellPeople(rest.tell);
  return rest;
}

async function noteRest(id: string, rest: Rest): Promise<Brought> {
  const { changes, sentTo, cameOutBefore = false, isNowhere = false } = rest;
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

<<<<<<< Updated upstream
=======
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
    if (isOld && ticket.isLate) void withdrawUnreached();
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

>>>>>>> Stashed changes
/** For people who have seen to the printer. */
export async function bringFailedTicket(id: string) {
  await changeTicket(id, (known) => known && { ...known, step: 'owed', isAskedFor: true });
  const { sentTo } = await bringTicket(id);
  tellQueued({ ticketAt: sentTo });
}

const AGAIN_AFTER_MS = 10_000;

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
    if (ticket.step === 'queued') watchQueued(bringTicket, 0);
    if (['queued', 'failed'].includes(ticket.step) || !isMine) continue;
    const { sentTo } = await bringTicket(ticket.id);
    tellQueued({ ticketAt: sentTo });
  }
}
