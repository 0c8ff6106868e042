/*
 * Carries out one step for a kitchen ticket and answers what it learned as a part of Seen, while
 * what has to survive a restart goes into the ticket's record through changeTicket. The steps that
 * look for the service's own papers share findPapers, and a claim that the ticket waits for goes
 * through claimInTime, which turns errors and delays into an answer. Where dishes are taken out or
 * taken over, the record changes before the service hears that a paper is out. A queued paper
 * whose answer got lost leaves queue as `unheard`, which is what unqueue needs to find it again.
 */
import { withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { lookOnceBack } from '@/core/writes/lookLater';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { isOwed } from '../paired-printers/kitchenPrintRecord';
import { printDishes } from '../paired-printers/printDishes';
import { silentPrinters } from '../places/silentPrinters';
import { type Claim, claimJob } from '../print-jobs/claimJob';
import { jobIdentity } from '../print-jobs/createPrintJob';
import { isOfDevice, jobTypeOf } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { markPrintJobFailed, newestPrintJobs } from '../print-jobs/printJobsApi';
import { queuedRounds } from '../print-jobs/queuedRounds';
import { queuePaper } from '../print-jobs/queuePaper';
import { reportPaper } from '../print-jobs/reportPaper';
import {
  type FoundPaper,
  findServersPapers,
  isFirstTicket,
  listsAll,
  noteServersTicket,
} from '../print-jobs/serversTicket';
import { pause } from '../transport/pause';
import { lookAt } from './look';
import { listsDish } from './papersOfDishes';
import { ARRIVES_WITHIN_MS, QUEUED_WITHIN_MS } from './patience';
import type { Division, Print, Seen, Sending, ServiceLook, Step, Stop, Unheard } from './Step';
import { LATEST_MS, papersFor, queuedJob, type ServersPaper } from './serversPapers';
import { paperDish, type QueuedJob, type TicketRecord } from './TicketRecord';
import { changeTicket, noteOnPaper, noteSending } from './ticketRecords';

/** The kitchen waits for its ticket. */
const CLAIM_MS = 5000;
const ASK_QUEUE_EVERY_MS = 400;

/** Answers what came of it. */
export function carryOut(
  step: Exclude<Step, Stop>,
  ticket: TicketRecord,
  seen: Seen,
): Promise<Partial<Seen>> {
  // There is no default branch, so in strict mode a new kind of step doesn't compile until it has
  // a case here.
  switch (step.do) {
    case 'look':
      return lookAt(step.at, ticket, seen);
    case 'divide':
      return divide(step, ticket);
    case 'find':
      return find(step, ticket, seen);
    case 'take out':
      return takeOut(step.papers, ticket, seen);
    case 'take back':
      return takeBack(step, ticket);
    case 'take over':
      return takeOver(step.job, ticket);
    case 'unqueue':
      return unqueue(step, ticket);
    case 'claim':
      return claim(step.job, ticket);
    case 'print':
      return print(step, ticket);
    case 'report failure':
      return reportFailure(step, ticket);
    case 'queue':
      return queue(step, ticket);
  }
}

/**
 * Stores the other tickets first and changes this one last. If the app stops in between, this
 * ticket still has its old contents and the step can run again: `known ?? other` keeps a record
 * that is already there, with whatever has happened to it since.
 */
async function divide({ own, others }: Division, { id }: TicketRecord) {
  for (const other of others) await changeTicket(other.id, (known) => known ?? other);
  await changeTicket(id, (known) => known && { ...known, ...own });
  return { isDivided: true };
}

/**
 * Answers null papers where the queue couldn't be read, and an empty list where it was read and
 * has none.
 */
async function find(
  { of, mayComeYet, isDue = false }: ServiceLook,
  ticket: TicketRecord,
  { situation }: Seen,
): Promise<Partial<Seen>> {
  const { branchId } = ticket;
  const papers = await findPapers({ of, mayComeYet }, branchId).catch(() => null);
  // A paper that was found proves at once that the service queues rounds. Finding none proves
  // something only when one is due, so an early empty look notes nothing.
  if (papers && of.isRound && mayComeYet && (isDue || papers.length > 0)) {
    queuedRounds.note(ticket, papers.length > 0);
  }
  const printerOf = (printerId: string) =>
    situation?.printers.registered.find(({ id }) => id === printerId) ?? {
      id: printerId,
      name: 'la cocina',
    };
  return {
    papers:
      papers?.map(({ job, ...found }) => ({
        ...found,
        job: queuedJob(printerOf(job.printerId), job.id),
      })) ?? null,
  };
}

/** Its dishes come out in another way. */
async function takeOut(
  papers: readonly ServersPaper[],
  { id, branchId }: TicketRecord,
  { papers: known }: Seen,
): Promise<Partial<Seen>> {
  // A claim that fails or takes too long comes back as 'unanswered' instead of an error, so one
  // bad paper doesn't lose the answers for the others.
  const claims = await Promise.all(
    papers.map(async ({ job }) => [job.id, await claimInTime(job, branchId)] as const),
  );
  const claimOf = new Map(claims);
  // One paper that isn't surely ours is enough for doubt. With 'ours' and 'taken' the ticket is
  // marked as perhaps repeated; with 'ours' twice its mark stays as it was.
  const isOut = claims.some(([, claim]) => claim !== 'ours');
  // Not later than the service hears that they are out: after a restart, their dishes would be left to them.
  await changeTicket(
    id,
    (ticket) =>
      ticket && { ...ticket, isInQueueToo: false, ...(isOut && { repeated: 'perhaps' as const }) },
  );
  // What another device has taken is left for that device to report. Nobody waits for these
  // reports, so a slow service doesn't hold up the ticket.
  for (const [jobId, claim] of claims) {
    if (jobId && (claim === 'ours' || claim === 'unanswered')) void reportPaper(jobId, branchId);
  }
  return {
    papers: known?.map((paper) => ({ ...paper, claim: claimOf.get(paper.job.id) ?? paper.claim })),
  };
}

/**
 * Unlike find, a failed look or claim ends the whole step with false. Papers dealt with before the
 * failure stay so, and a later try starts with a new search.
 */
async function takeBack({ of, mayComeYet }: ServiceLook, ticket: TicketRecord) {
  const { branchId } = ticket;
  try {
    const papers = await findPapers({ of, mayComeYet }, branchId);
    if (of.isRound && papers.length > 0) queuedRounds.note(ticket, true);
    for (const { job } of papers) await takeDouble(job.id, branchId);
    return { isTakenBack: true };
  } catch {
    return { isTakenBack: false };
  }
}

/** By now a colleague would have reported it, or queued its parts. */
async function takeOver(
  { id: jobId }: QueuedJob,
  { id, orderId, branchId, rest }: TicketRecord,
): Promise<Partial<Seen>> {
  // Answers null when the queue can't be read, false when the job is no longer SENT or a device
  // has queued a paper with one of the remaining dishes, and true once the ticket is owed here
  // again.
  const jobs = await newestPrintJobs({}, { branchId }).catch(() => null);
  if (!jobs) return { isTakenOver: null };
  const isPart = (job: PrintJob) =>
    job.orderId === orderId &&
    isOfDevice(job) &&
    rest?.items.some((dish) => listsDish(job, paperDish(dish)));
  const left = jobs.find((job) => job.id === jobId && job.status === 'SENT');
  if (!left || jobs.some(isPart)) return { isTakenOver: false };
  // Before the service hears that it is out: after a restart, nobody would print it.
  await changeTicket(id, (ticket) => ticket && { ...ticket, state: { is: 'owed' } });
  void reportPaper(left.id, branchId);
  return { isTakenOver: true };
}

/**
 * Answers at once and looks for the lost paper in the background. If the first look fails,
 * lookOnceBack keeps `take` under a key made of the ticket's id.
 */
async function unqueue(
  { at, orderId, document, arrivesBy }: Unheard,
  { id: ticketId, branchId }: TicketRecord,
) {
  async function take() {
    // The lost answer would have brought the job's id, so the paper is recognised by its order,
    // type and contents instead.
    const sent = jobIdentity({ orderId, type: jobTypeOf('kitchen'), payloadJson: document });
    const jobs = await newestPrintJobs({ printerId: at.id }, { branchId });
    const job = jobs.find((one) => one.status !== 'CANCELLED' && jobIdentity(one) === sent);
    // Before arrivesBy a missing paper counts as a failure, which hands the look to lookOnceBack.
    // After that time it counts as never arrived, and there is nothing to take out.
    if (!job && steadyNow() < arrivesBy) throw new Error('It may still arrive.');
    if (job) await takeDouble(job.id, branchId);
    return null;
  }
  void take().catch(() => lookOnceBack(`queued ${ticketId}`, take));
  return { unheard: null };
}

/**
 * An unanswered claim may have reached the service, so the paper is reported as out in that case
 * too. Otherwise it could stay in the queue and be printed a second time.
 */
async function takeDouble(jobId: string, branchId: string | null) {
  const claim = await claimJob(jobId, branchId);
  if (claim === 'ours' || claim === 'unanswered') await reportPaper(jobId, branchId);
}

async function claimInTime({ id }: QueuedJob, branchId: string | null): Promise<Claim> {
  if (!id) return 'unanswered';
  const claiming = withinLimit(claimJob(id, branchId), { milliseconds: CLAIM_MS });
  return claiming.catch(() => 'unanswered');
}

/**
 * The time is read after the claim has been awaited, so `at` tells when the answer came and not
 * when it was asked for.
 */
async function claim(job: QueuedJob, { branchId }: TicketRecord) {
  return { claim: { job, answer: await claimInTime(job, branchId), at: serviceNow() } };
}

/**
 * The record says 'printing' before the printer gets anything, so a restart in the middle finds a
 * ticket that may be partly out. The answer keeps apart what is out, what may be out and which
 * dishes are still owed.
 */
async function print({ on, order, job, ...paper }: Print, { id, branchId }: TicketRecord) {
  await changeTicket(id, (known) => known && { ...known, state: { is: 'printing' } });
  let mayBeOut = false;
  const isOut = await printDishes(on, {
    ...paper,
    order,
    onDoubt: () => {
      mayBeOut = true;
    },
  });
  if (isOut && job) void reportPaper(job, branchId);
  if (isOut) await noteOnPaper(id, order.items.map(paperDish));
  return {
    printed: { isOut, mayBeOut, left: order.items.filter(isOwed) },
  };
}

const reportFailure = (
  { job, problem }: Extract<Step, { do: 'report failure' }>,
  { branchId }: TicketRecord,
) =>
  markPrintJobFailed(job, problem, { branchId }).then(
    () => ({ isReported: true }),
    () => ({ isReported: false }),
  );

/**
 * Looks for a paper that is already there before it queues one. If findFirst has a match, that job
 * is answered as if it had just been sent, and no second paper is made.
 */
async function queue({ at, mayBeThere, order, options }: Sending, ticket: TicketRecord) {
  const { id, branchId, isLate } = ticket;
  silentPrinters.noteTry(at.id);
  const found = mayBeThere && (await findFirst({ at, order, isLate }, branchId));
  if (found) return { sent: { job: queuedJob(at, found.id) } };
  const planned = await kitchenTicketOf(order, options);
  const isOutSince = isLate && (await isListed(planned, order, { at, ticket }));
  const document = isOutSince ? { ...planned, mayBeRepeated: true } : planned;
  // Noted before the request, so that a stop during it leaves a record that a paper may be in the
  // queue. The note is withdrawn only when the error rules out that the service has done it.
  await noteSending(id, true);
  const sent = await queuePaper(at, { kind: 'kitchen', orderId: order.id, branchId, document });
  if (sent.ok) return { sent: { job: queuedJob(at, sent.job.id) } };
  const { cause, error: problem } = sent;
  if (!mayBeDone(cause)) {
    await noteSending(id, false);
    return { sent: { cause, problem } };
  }
  // Keeps the very document that was sent, as unqueue compares contents. A document planned anew
  // could differ, for example in its mark as repeated, and would not be found.
  const arrivesBy = steadyNow() + ARRIVES_WITHIN_MS;
  return { sent: { cause, problem }, unheard: { at, orderId: order.id, document, arrivesBy } };
}

/** While it was late, people may have printed its dishes by hand. */
async function isListed(
  planned: object,
  { id: orderId, items }: Sending['order'],
  { at: { id: printerId }, ticket }: Pick<Sending, 'at'> & { ticket: TicketRecord },
): Promise<boolean> {
  const { branchId } = ticket;
  // Counts papers of this order on the same printer that share at least one dish, aren't cancelled
  // or failed and were made no earlier than notBefore. A job with the same identity as the planned
  // one is this ticket's own and doesn't count. If the queue can't be read, the ticket goes out
  // unmarked.
  const { notBefore = 0 } = papersFor(ticket, orderId);
  const own = jobIdentity({ orderId, type: jobTypeOf('kitchen'), payloadJson: planned });
  const jobs = await newestPrintJobs({ printerId }, { branchId }).catch(() => []);
  return jobs.some(
    (job) =>
      job.orderId === orderId &&
      Date.parse(job.createdAt) >= notBefore &&
      ['PENDING', 'SENT', 'PRINTED'].includes(job.status) &&
      jobIdentity(job) !== own &&
      items.some((dish) => listsDish(job, paperDish(dish))),
  );
}

type First = Pick<Sending, 'at' | 'order'> & Pick<TicketRecord, 'isLate'>;

/**
 * The first ticket of an order, unless it lacks a dish: people may have printed it before that was added. One of the
 * service's own that comes later may be a round of the same.
 */
async function findFirst({ at, order, isLate }: First, branchId: string | null) {
  const reading = newestPrintJobs({ printerId: at.id }, { branchId });
  // A slow or failed read counts as nothing found, so the ticket is queued rather than held back.
  const jobs = await withinLimit(reading, { milliseconds: QUEUED_WITHIN_MS }).catch(() => []);
  const latest = Date.parse(order.createdAt) + LATEST_MS;
  const found = jobs.find(
    (job) =>
      isFirstTicket(job, order.id) &&
      (isLate || isOfDevice(job) || Date.parse(job.createdAt) < latest) &&
      order.items.every((dish) => listsDish(job, paperDish(dish))),
  );
  if (found) noteServersTicket(found.id, order.id);
  return found;
}

/**
 * Looks once, or again and again while papers may still come and some dishes aren't listed. The
 * looks share one deadline, so a slow one leaves less time for those after it. Only the first may
 * fail the search: when a later one fails, the papers found so far are kept.
 */
async function findPapers(
  { of, mayComeYet }: ServiceLook,
  branchId: string | null,
): Promise<FoundPaper[]> {
  const giveUpAt = steadyNow() + QUEUED_WITHIN_MS;
  const look = async () => {
    const reading = newestPrintJobs({}, { branchId });
    const jobs = await withinLimit(reading, { milliseconds: giveUpAt - steadyNow() });
    return findServersPapers(jobs, of);
  };
  let papers = await look();
  while (mayComeYet && !listsAll(papers, of) && steadyNow() < giveUpAt) {
    await pause(ASK_QUEUE_EVERY_MS);
    papers = await look().catch(() => papers);
  }
  for (const { job } of papers) noteServersTicket(job.id, of.id);
  return papers;
}
