import type { PrintJob } from '../print-jobs/PrintJob';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import { REPORTED_WITHIN_MS, TAKEN_WITHIN_MS } from './patience';
import { NEWS_MS, type QueuedJob, type TicketRecord } from './ticketRecords';

type Queue = {
  /** Null when the service has none, undefined when it didn't answer. */
  job: Pick<PrintJob, 'status' | 'errorMessage'> | null | undefined;
  /** Whoever prints there is busy with what came before. */
  isMoving: boolean;
  now: number;
};

/**
 * - `left`: nobody takes it.
 * - `taken`: somebody has it and hasn't told yet whether it came out.
 * - `discarded`: nobody needs it on paper any more, or the queue doesn't reach back to it.
 * - `uncertain`: only people can see whether it did.
 * - `unseen`: the same until somebody can look at the queue again.
 * - `blank`: whoever took it couldn't print anything. Back in the queue, it is for whoever claims it first.
 * - `ours`: this device has to print it, though it was refused to this one: most likely its own claim reached the
 *   service twice, or whoever was faster couldn't print it.
 */
export type Verdict =
  'waiting' | 'taken' | 'left' | 'done' | 'discarded' | 'uncertain' | 'unseen' | 'blank' | 'ours';

/** What has become of a ticket in the queue of another device. */
export function judgeQueued(
  { id, queuedAt, takenAt, isRefused, isToldLeft, isToldUnseen, isLeftToPeople }: QueuedJob,
  { job, isMoving, now }: Queue,
): Verdict {
  const isTold = isToldLeft || isToldUnseen || isLeftToPeople;
  if (isTold && now - queuedAt > NEWS_MS) return 'discarded';
  // They may have it printed there again.
  if (isLeftToPeople && job !== null && !isSettled(job)) return 'waiting';
  const isUnreported = now - (takenAt ?? now) >= REPORTED_WITHIN_MS;
  const isUnheard = now - queuedAt >= REPORTED_WITHIN_MS;
  if (job === undefined) {
    const isNews = isUnreported || (isUnheard && !isToldLeft);
    return isNews && !isToldUnseen ? 'unseen' : 'waiting';
  }
  // The queue only tells of the latest ones.
  if (job === null && id !== null) return 'discarded';
  switch (job?.status) {
    case 'PRINTED':
      return 'done';
    case 'CANCELLED':
      return 'discarded';
    case 'FAILED':
      if (isToldLeft || !isCertainlyBlank(job)) return 'uncertain';
      return isRefused ? 'ours' : 'blank';
    case 'SENT':
      if (!isUnreported) return 'taken';
      return isRefused ? 'ours' : 'uncertain';
    default:
      return isToldLeft || now - queuedAt < TAKEN_WITHIN_MS || isMoving ? 'waiting' : 'left';
  }
}

const isSettled = (job: Queue['job']) => job?.status === 'PRINTED' || job?.status === 'CANCELLED';

/** Stations say why, and where somebody has to look at the paper. */
const isCertainlyBlank = ({ errorMessage }: Pick<PrintJob, 'errorMessage'>) =>
  Boolean(errorMessage) && !errorMessage?.endsWith(LOOK_FIRST);

/** Who goes on with it: this device, where the verdict gives it back. */
export function afterVerdict(ticket: TicketRecord, job: QueuedJob, verdict: Verdict): TicketRecord {
  if (verdict === 'left') return { ...ticket, job, step: 'owed' };
  if (verdict === 'ours') return { ...ticket, job, step: 'owed', isWantedHere: true };
  if (verdict === 'taken') {
    return { ...ticket, job: { ...job, takenAt: job.takenAt ?? Date.now() } };
  }
  if (verdict === 'unseen') return { ...ticket, job: { ...job, isToldUnseen: true } };
  if (verdict === 'uncertain') return { ...ticket, job: { ...job, isLeftToPeople: true } };
  return ticket.job?.id === job.id ? ticket : { ...ticket, job };
}
