import { serviceNow, timeAsSetNow } from '@/core/dates/serviceClock';
import { isCertainlyBlank } from '../print-jobs/isCertainlyBlank';
import type { PrintJob } from '../print-jobs/PrintJob';
import { REPORTED_WITHIN_MS, TAKEN_WITHIN_MS } from './patience';
import type { QueuedJob, TicketState } from './TicketRecord';
import { NEWS_MS } from './ticketRecords';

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
 * - `uncertain`: only people can see whether it came out.
 * - `unseen`: nobody can tell whether it came out until the queue can be read again.
 * - `blank`: whoever took it couldn't print anything. Back in the queue, it is for whoever claims it first.
 * - `ours`: this device has to print it, though it was refused to this one: most likely its own claim reached the
 *   service twice, or whoever was faster couldn't print it.
 */
export type Verdict =
  'waiting' | 'taken' | 'left' | 'done' | 'discarded' | 'uncertain' | 'unseen' | 'blank' | 'ours';

/** What has become of a ticket in the queue of another device. */
export function judgeQueued(
  { id, queuedAt, taken, told }: QueuedJob,
  { job, isMoving, now }: Queue,
): Verdict {
  const age = (noted: number) => now - timeAsSetNow(noted);
  if (told && age(queuedAt) > NEWS_MS) return 'discarded';
  // They may have it printed there again.
  if (told === 'uncertain' && job !== null && !isSettled(job)) return 'waiting';
  const isUnreported = taken !== undefined && age(taken.at) >= REPORTED_WITHIN_MS;
  const isUnheard = age(queuedAt) >= REPORTED_WITHIN_MS;
  if (job === undefined) {
    const isNews = isUnreported || (isUnheard && told !== 'left');
    return isNews && told !== 'unseen' ? 'unseen' : 'waiting';
  }
  // The queue only tells of the latest ones.
  if (job === null && id !== null) return 'discarded';
  switch (job?.status) {
    case 'PRINTED':
      return 'done';
    case 'CANCELLED':
      return 'discarded';
    case 'FAILED':
      if (told === 'left' || !isCertainlyBlank(job)) return 'uncertain';
      return taken?.by === 'refused' ? 'ours' : 'blank';
    case 'SENT':
      if (!isUnreported) return 'taken';
      return taken?.by === 'refused' ? 'ours' : 'uncertain';
    default:
      return told === 'left' || age(queuedAt) < TAKEN_WITHIN_MS || isMoving ? 'waiting' : 'left';
  }
}

const isSettled = (job: Queue['job']) => job?.status === 'PRINTED' || job?.status === 'CANCELLED';

/** Who goes on with it: this device, where the verdict gives it back. */
export function afterVerdict(job: QueuedJob, verdict: Verdict): TicketState {
  if (verdict === 'left') return { is: 'back', job, from: 'nobody' };
  if (verdict === 'ours') return { is: 'back', job, from: 'whoever was faster' };
  return { is: 'queued', job: { ...job, ...whatChanged(job, verdict) } };
}

function whatChanged({ taken }: QueuedJob, verdict: Verdict): Partial<QueuedJob> {
  if (verdict === 'taken') return { taken: taken ?? { at: serviceNow(), by: 'seen' } };
  return verdict === 'unseen' || verdict === 'uncertain' ? { told: verdict } : {};
}
