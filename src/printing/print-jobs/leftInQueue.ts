import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { pause } from '../transport/pause';
import type { PrintJob } from './PrintJob';
import { newestPrintJobs, type Place } from './printJobsApi';

/** Stations look every 15 seconds. */
const LOOK_AFTER_MS = 20_000;
/** Whoever has taken it reports within a minute. */
const REPORTED_AFTER_LOOKS = 3;
/** Nobody waits for it any more by then. */
const MOST_LOOKS = 15;
/** A notice of it stays for two hours. */
const MOST_LOOKS_ONCE_TOLD = 360;
/** What has been there for longer may never come out, and a full queue hides what is older. */
const OTHERS_SINCE_MS = 3_600_000;

/** In the order in which a paper goes through them, so that it slips through none while they are read. */
const LEFT = ['PENDING', 'SENT', 'FAILED'] as const;

type Queued = Pick<PrintJob, 'id' | 'printerId'>;

type Patience = {
  /** People have read that it waits. */
  isTold?: boolean;
};

/**
 * Looks after a paper that another device has to print, and answers it as soon as people have to see to it. Null when
 * it came out, or when nobody could tell.
 */
export async function leftInQueue(
  queued: Queued,
  place: Place,
  { isTold = false }: Patience = {},
): Promise<PrintJob | null> {
  const { user } = useCurrentUserStore.getState();
  const mostLooks = isTold ? MOST_LOOKS_ONCE_TOLD : MOST_LOOKS;
  let others: readonly string[] | null = null;
  for (let look = 1, taken = 0; look <= mostLooks; look++) {
    await pause(LOOK_AFTER_MS);
    const next = useCurrentUserStore.getState().user;
    // Whoever takes over the till reads the notice, too.
    if (isTold && !next) continue;
    if (!isTold && next?.id !== user?.id) return null;
    const left = await find(queued, place).catch((error) =>
      isTold || mayPassLater(error) ? 'unseen' : null,
    );
    if (left === 'unseen' || (left?.status === 'SENT' && ++taken < REPORTED_AFTER_LOOKS)) continue;
    if (left?.status !== 'PENDING') return left;
    const beside = isTold ? null : await othersBeside(left, place).catch(() => null);
    if (!beside) continue;
    // Whoever prints there takes one after the other, and what cooks wait for first.
    const isAtWork = others ? others.some((one) => !beside.includes(one)) : beside.length > 0;
    if (!isAtWork || look === mostLooks) return left;
    others = beside;
  }
  return null;
}

/** Null once it is out. What has come out fills most of a queue, and is left out of what is read. */
async function find({ id, printerId }: Queued, place: Place) {
  for (const status of LEFT) {
    const jobs = await newestPrintJobs({ printerId, status }, place);
    const left = jobs.find((job) => job.id === id);
    if (left) return left;
  }
  return null;
}

/** What else waits there, or is being printed. */
async function othersBeside({ id, printerId, createdAt }: PrintJob, place: Place) {
  const since = Date.parse(createdAt) - OTHERS_SINCE_MS;
  const reading = (['PENDING', 'SENT'] as const).map((status) =>
    newestPrintJobs({ printerId, status }, place),
  );
  return (await Promise.all(reading))
    .flat()
    .filter((job) => job.id !== id && Date.parse(job.createdAt) > since)
    .map((job) => `${job.id} ${job.status}`);
}
