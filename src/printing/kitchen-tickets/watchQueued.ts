import { steadyNow } from '@/core/dates/deviceClock';
import { serviceNow } from '@/core/dates/serviceClock';
import { mayPassLater } from '@/core/errors/failedWrite';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { silentPrinters } from '../places/silentPrinters';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs, type Place, retryPrintJob } from '../print-jobs/printJobsApi';
import { type FoundPaper, findServersPapers, noteServersTicket } from '../print-jobs/serversTicket';
import { afterVerdict, judgeQueued, type Verdict } from './judgeQueued';
import { LOOK_AGAIN_MS, LOOK_SELDOM_MS, PAPER_MS, TAKEN_WITHIN_MS } from './patience';
import { papersFor } from './serversPapers';
import { isQueued, type QueuedJob, type QueuedTicket } from './TicketRecord';
import { tellBack, tellPeople, withdrawLeft, withdrawUncertain } from './ticketNotices';
import { changeTicket, openTickets, settleTicket, wantHere } from './ticketRecords';

/** Goes on with a ticket that comes back. */
type Bring = (id: string) => Promise<unknown>;

let timer: ReturnType<typeof setTimeout> | undefined;
let nextLookAt = Number.POSITIVE_INFINITY;
let isLooking = false;
/** Nobody has signed out since the last look began. */
let goesOn = true;
onClearUser(() => {
  clearTimeout(timer);
  nextLookAt = Number.POSITIVE_INFINITY;
  goesOn = false;
});

/** What stood before a ticket when somebody last looked. */
const lastAhead = new Map<string, { ahead: string; since: number }>();

/** Looks after what other devices have to print, until it is known what became of it. */
export function watchQueued(bring: Bring, delay = TAKEN_WITHIN_MS) {
  // Whoever looks already comes to the new ones as well.
  if (isLooking) return;
  const lookAt = steadyNow() + delay;
  // In a rush, each sale would put off the look at those before it.
  if (nextLookAt <= lookAt) return;
  nextLookAt = lookAt;
  clearTimeout(timer);
  timer = setTimeout(() => void look(bring).catch(() => undefined), delay);
}

async function look(bring: Bring) {
  isLooking = true;
  nextLookAt = Number.POSITIVE_INFINITY;
  goesOn = true;
  try {
    const tickets = await queuedTickets();
    const printers = new Set(tickets.map(({ state }) => state.job.printerId));
    const waitingAt = (id: string) => tickets.filter(({ state }) => state.job.printerId === id);
    await Promise.all([...printers].map((id) => lookAt(waitingAt(id), bring)));
  } finally {
    isLooking = false;
  }
  const left = goesOn ? await queuedTickets() : [];
  if (left.length === 0) return;
  const isTold = left.every(({ state }) => state.job.told);
  watchQueued(bring, isTold ? LOOK_SELDOM_MS : LOOK_AGAIN_MS);
}

async function queuedTickets(): Promise<QueuedTicket[]> {
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  return (await openTickets()).filter(isQueued).filter((ticket) => ticket.tenantId === tenantId);
}

/** One reading for all that waits at a printer. */
async function lookAt(tickets: readonly QueuedTicket[], bring: Bring) {
  const [first] = tickets;
  if (!first) return;
  const { printerId } = first.state.job;
  const jobs = await newestPrintJobs({ printerId }, first).catch(() => undefined);
  const judged = tickets.map((ticket) => {
    const job = jobs && jobOf(ticket, jobs);
    const isMoving = Boolean(job && jobs && isAtWork(job, jobs));
    const queued = ticket.state.job;
    if (job) noteServersTicket(job.id, ticket.id);
    const verdict = judgeQueued(queued, { job, isMoving, now: serviceNow() });
    return { ticket, queued: { ...queued, id: job?.id ?? queued.id }, verdict, job };
  });
  // One that nobody has found may never have been there.
  const isLeft = judged.some(({ job, verdict }) => job && verdict === 'left');
  const isFailing = judged.some(
    ({ job, verdict }) => job?.status === 'FAILED' && verdict !== 'waiting',
  );
  // What came out before says nothing about who is there now, and what was taken nothing about the paper.
  if (isLeft || isFailing) silentPrinters.noteSilence(printerId);
  else if (judged.some(({ verdict }) => verdict === 'done')) {
    silentPrinters.noteAnswer(printerId);
    for (const { queued, verdict } of judged) if (verdict === 'done') tellBack(queued);
  }
  for (const { ticket, queued, verdict, job } of judged) {
    const isBlank = verdict === 'blank' && job;
    await actOn(isBlank ? await putBack(job, ticket) : verdict, ticket.id, queued, bring);
  }
}

/** The service decides who prints it: this device, or the kitchen, where somebody may see to the printer right now. */
async function putBack({ id }: PrintJob, place: Place): Promise<Verdict> {
  try {
    await retryPrintJob(id, place);
    return 'left';
  } catch (error) {
    return mayPassLater(error) ? 'waiting' : 'uncertain';
  }
}

/** Whoever takes it may yet give it back, and nobody would hear of that. */
const STILL_LEFT: readonly Verdict[] = ['left', 'waiting', 'taken'];

async function actOn(verdict: Verdict, id: string, job: QueuedJob, bring: Bring) {
  let isAwaited = false;
  const ticket = await changeTicket(id, (known) => {
    // Somebody may have had it printed since the look.
    isAwaited = known !== null && isQueued(known);
    return known && isAwaited ? { ...known, state: afterVerdict(job, verdict) } : known;
  });
  if (!ticket || !isAwaited) return;
  if (ticket.state.is === 'back') await bring(id);
  if (verdict === 'uncertain' || verdict === 'unseen') {
    const hasPrinter = useThermalPrinters.getState().printers.length > 0;
    const printHere = () => void wantHere(ticket).then(() => bring(id));
    await tellPeople(['uncertain', ticket, hasPrinter ? printHere : undefined]);
    // They may have read that it comes out by itself.
    if (verdict === 'uncertain' && ticket.isLate) await tellPeople(['outdated']);
  } else if (verdict !== 'waiting') withdrawUncertain(id);
  if (!STILL_LEFT.includes(verdict)) withdrawLeft(id);
  if (verdict === 'done' && ticket.isLate) {
    await tellPeople(['arrived', 'impresora', ticket]);
  }
  if (verdict === 'done' || verdict === 'discarded') {
    await settleTicket(id, { isOut: verdict === 'done' });
  }
  // Its dishes came out in another way, or nobody wants them.
  if (verdict === 'discarded' && ticket.isLate) await tellPeople(['outdated']);
}

function jobOf(ticket: QueuedTicket, jobs: readonly PrintJob[]) {
  const { state, orderId, rest } = ticket;
  if (state.job.id !== null) return jobs.find(({ id }) => id === state.job.id) ?? null;
  const papers = orderId ? findServersPapers(jobs, papersFor(ticket, orderId)) : [];
  const isWhole = ({ dishes }: FoundPaper) => rest?.items.every(({ id }) => dishes.includes(id));
  return papers.find(isWhole)?.job ?? null;
}

/**
 * Whoever prints there takes one after the other: long tickets take their time, as does tearing off the last one.
 * Unless something happens, nobody is there.
 */
function isAtWork({ id, createdAt }: PrintJob, jobs: readonly PrintJob[]): boolean {
  const before = jobs.filter(
    (other) => other.createdAt < createdAt && ['PENDING', 'SENT'].includes(other.status),
  );
  const ahead = before.map((other) => `${other.id} ${other.status}`).join();
  const known = lastAhead.get(id) ?? { ahead: '', since: 0 };
  if (known.ahead !== ahead) {
    lastAhead.set(id, { ahead, since: steadyNow() });
    return true;
  }
  const isPrinting = before.some(({ status }) => status === 'SENT');
  return isPrinting && steadyNow() - known.since < PAPER_MS;
}
