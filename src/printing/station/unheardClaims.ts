import { withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';
import type { Claim } from '../print-jobs/claimJob';
import type { PrintJob } from '../print-jobs/PrintJob';

type Refusal = Exclude<Claim, 'ours'>;

/**
 * Without an answer, this station is most likely the one that has the job, and the cook waits. After a refusal
 * another one may be at work, on a printer that keeps it waiting.
 */
const PATIENCE_MS: Readonly<Record<Refusal, number>> = {
  unanswered: 9000,
  refused: 9000,
  taken: 60_000,
};
const LOOK_MS = 2000;
/** What has been seen to elsewhere is forgotten by then. */
const REMEMBERED_MS = 60_000;

type Unheard = { job: PrintJob; claim: Refusal; dueAt: number };

const claims = new Map<string, Unheard>();

onClearUser(() => claims.clear());

const isPast = ({ dueAt }: Unheard) => dueAt <= steadyNow();

/**
 * Jobs that nobody may print unless this station does: the answer to its claim was lost, or nobody here may
 * claim, or the system sent the claim twice and the second one was refused.
 */
export const unheardClaims = {
  note(job: PrintJob, claim: Refusal, askedAt = steadyNow()) {
    if (claims.get(job.id)?.claim === claim) return;
    claims.set(job.id, { job, claim, dueAt: askedAt + PATIENCE_MS[claim] });
  },

  forget: (jobId: string) => claims.delete(jobId),

  /** Whether the cook has waited long enough for an answer about the job. */
  isOverdue(jobId: string): boolean {
    const known = claims.get(jobId);
    return known !== undefined && known.claim !== 'taken' && isPast(known);
  },

  /** When the next of them has waited long enough. */
  nextDueAt(): number | null {
    const times = [...claims.values()].filter((claim) => !isPast(claim)).map(({ dueAt }) => dueAt);
    return times.length > 0 ? Math.min(...times) : null;
  },

  /** Those to print now, as nobody has reported them. What still waits in the queue is claimed again instead. */
  async takeUp(
    printerId: string,
    listClaimed: (printerId: string) => Promise<PrintJob[]>,
  ): Promise<PrintJob[]> {
    const due = [...claims.values()].filter(
      (one) => one.job.printerId === printerId && isPast(one),
    );
    if (due.length === 0) return [];
    const held = await withinLimit(listClaimed(printerId), { milliseconds: LOOK_MS }).then(
      (jobs) => new Set(jobs.map(({ id }) => id)),
      () => null,
    );
    return due.filter((one) => isForUs(one, held)).map(({ job }) => job);
  },
};

/** `held`: the jobs that are claimed and not reported. Null while nobody can tell. */
function isForUs({ job, claim, dueAt }: Unheard, held: ReadonlySet<string> | null): boolean {
  if (!held) return claim !== 'taken';
  const isHeld = held.has(job.id);
  // Somebody who may claim it has done so.
  if (isHeld && claim === 'refused') unheardClaims.note(job, 'taken');
  if (!isHeld && (claim === 'taken' || dueAt + REMEMBERED_MS < steadyNow())) claims.delete(job.id);
  return isHeld && claim !== 'refused';
}
