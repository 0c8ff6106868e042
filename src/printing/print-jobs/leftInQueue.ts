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

/** In the order in which a paper goes through them, so that it slips through none while they are read. */
const LEFT = ['PENDING', 'SENT', 'FAILED'] as const;

type Queued = Pick<PrintJob, 'id' | 'printerId'>;

/**
 * Looks after a paper that another device has to print, and answers it as soon as people have to see to it. Null when
 * it came out, or when nobody could tell.
 */
export async function leftInQueue(queued: Queued, place: Place): Promise<PrintJob | null> {
  const { user } = useCurrentUserStore.getState();
  for (let look = 1, taken = 0; look <= MOST_LOOKS; look++) {
    await pause(LOOK_AFTER_MS);
    if (useCurrentUserStore.getState().user?.id !== user?.id) return null;
    const left = await find(queued, place).catch((error) =>
      mayPassLater(error) ? 'unseen' : null,
    );
    if (left === 'unseen' || (left?.status === 'SENT' && ++taken < REPORTED_AFTER_LOOKS)) continue;
    return left;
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
