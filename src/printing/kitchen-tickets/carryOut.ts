import { withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { lookOnceBack } from '@/core/writes/lookLater';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { isOwed } from '../paired-printers/kitchenPrintRecord';
import { printDishes } from '../paired-printers/printDishes';
import { silentPrinters } from '../places/silentPrinters';
import { claimJob } from '../print-jobs/claimJob';
import { jobIdentity } from '../print-jobs/createPrintJob';
import { jobTypeOf } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { markPrintJobFailed, newestPrintJobs } from '../print-jobs/printJobsApi';
import { queuePaper } from '../print-jobs/queuePaper';
import { reportPaper } from '../print-jobs/reportPaper';
import { findServersTicket, noteServersTicket } from '../print-jobs/serversTicket';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { pause } from '../transport/pause';
import { lookAt } from './look';
import { lacksDish, listsDish } from './papersOfDishes';
import { ARRIVES_WITHIN_MS, QUEUED_WITHIN_MS } from './patience';
import type { Division, Print, QueueLook, Seen, Sending, Step, Stop } from './Step';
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
  switch (step.do) {
    case 'look':
      return lookAt(step.at, ticket, seen);
    case 'divide':
      return divide(step, ticket);
    case 'find':
      return find(step, ticket);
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

async function divide({ own, others }: Division, { id }: TicketRecord) {
  for (const other of others) await changeTicket(other.id, (known) => known ?? other);
  await changeTicket(id, (known) => known && { ...known, ...own });
  return { isDivided: true };
}

async function find(look: QueueLook, { branchId }: TicketRecord) {
  // It stays there.
  if (!look.mayComeYet) silentPrinters.noteTry(look.at.id);
  return { queued: queuedJob(look.at, await findQueued(look, branchId).catch(() => null)) };
}

/** Its dishes come out in another way. While nobody can look, it is tried again. */
async function unqueue(
  { isAwaited, ...look }: QueueLook & { isAwaited: boolean },
  { id: ticketId, branchId }: TicketRecord,
) {
  async function takeOut() {
    const id = await findQueued(look, branchId);
    if (!id && steadyNow() < (look.arrivesBy ?? 0)) throw new Error('It may still arrive.');
    const claim = id && (await claimJob(id, branchId));
    if (id && (claim === 'ours' || claim === 'unanswered')) await reportPaper(id, branchId);
    return null;
  }
  const isOver = takeOut().catch(() => lookOnceBack(`queued ${ticketId}`, takeOut));
  if (isAwaited) await isOver;
  return { queued: null, unheard: null };
}

async function claim(job: QueuedJob, { branchId }: TicketRecord) {
  const claiming = job.id
    ? withinLimit(claimJob(job.id, branchId), { milliseconds: CLAIM_MS })
    : undefined;
  const answer = await claiming?.catch(() => undefined);
  return { claim: { job, answer: answer ?? 'unanswered', at: serviceNow() } };
}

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

async function queue(
  { at, mayBeThere, order, options }: Sending,
  { id, branchId, isLate }: TicketRecord,
) {
  silentPrinters.noteTry(at.id);
  const dishes = order.items.map(paperDish);
  const look = { at, of: { orderId: order.id }, dishes, mayComeYet: false };
  const found = mayBeThere ? await findQueued(look, branchId).catch(() => null) : null;
  if (found) return { sent: { job: queuedJob(at, found) } };
  const planned = await kitchenTicketOf(order, options);
  const isOutSince = isLate && (await isListed(planned, order, { printerId: at.id, branchId }));
  const document = isOutSince ? { ...planned, mayBeRepeated: true } : planned;
  await noteSending(id, true);
  const sent = await queuePaper(at, { kind: 'kitchen', orderId: order.id, branchId, document });
  if (sent.ok) return { sent: { job: queuedJob(at, sent.job.id) } };
  const { cause, error: problem } = sent;
  if (!mayBeDone(cause)) {
    await noteSending(id, false);
    return { sent: { cause, problem } };
  }
  const of = { orderId: order.id, sent: document };
  const arrivesBy = steadyNow() + ARRIVES_WITHIN_MS;
  return { sent: { cause, problem }, unheard: { at, of, mayComeYet: false, arrivesBy } };
}

/** While it was late, people may have printed its dishes by hand. */
async function isListed(
  planned: object,
  { id: orderId, items }: Sending['order'],
  { printerId, branchId }: { printerId: string; branchId: string | null },
): Promise<boolean> {
  const own = jobIdentity({ orderId, type: jobTypeOf('kitchen'), payloadJson: planned });
  const jobs = await newestPrintJobs({ printerId }, { branchId }).catch(() => []);
  return jobs.some(
    (job) =>
      job.orderId === orderId &&
      ['PENDING', 'SENT', 'PRINTED'].includes(job.status) &&
      jobIdentity(job) !== own &&
      items.some((dish) => listsDish(job, paperDish(dish))),
  );
}

async function findQueued(
  { at, of, dishes = [], mayComeYet }: QueueLook,
  branchId: string | null,
): Promise<string | null> {
  const giveUpAt = steadyNow() + QUEUED_WITHIN_MS;
  for (;;) {
    const milliseconds = giveUpAt - steadyNow();
    const reading = newestPrintJobs({ printerId: at.id }, { branchId });
    const jobs = await withinLimit(reading, { milliseconds });
    const isWhole = (job: PrintJob) => !dishes.some((dish) => lacksDish(job, dish));
    const found = findServersTicket(jobs.filter(isWhole), of);
    if (found) noteServersTicket(found.id);
    if (found || !mayComeYet || steadyNow() > giveUpAt) return found?.id ?? null;
    await pause(ASK_QUEUE_EVERY_MS);
  }
}

const queuedJob = ({ id, name }: BackendPrinter, jobId: string | null): QueuedJob => ({
  id: jobId,
  printerId: id,
  printerName: name,
  queuedAt: serviceNow(),
});
