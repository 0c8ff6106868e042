import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { newestPrintJobs, type Place } from '../print-jobs/printJobsApi';
import { pause } from '../transport/pause';
import type { QueuedReceipt } from './queueReceipt';
import { tellQueued } from './tellQueued';

/** Stations look every 15 seconds. */
const LOOK_AFTER_MS = 20_000;
/** Whoever has taken it reports within a minute. */
const REPORTED_AFTER_LOOKS = 3;
/** Its customer has gone by then. */
const MOST_LOOKS = 15;

/** In the order in which a paper goes through them, so that it slips through none while they are read. */
const LEFT = ['PENDING', 'SENT', 'FAILED'] as const;

/** For a receipt that nobody has asked for: it is news only where it doesn't come out. */
export async function tellUnlessOut(
  queued: QueuedReceipt,
  receipt: Place & Parameters<typeof tellQueued>[0]['receipt'],
): Promise<void> {
  const { user } = useCurrentUserStore.getState();
  for (let look = 1, taken = 0; look <= MOST_LOOKS; look++) {
    await pause(LOOK_AFTER_MS);
    if (useCurrentUserStore.getState().user?.id !== user?.id) return;
    const left = await whereItIsLeft(queued, receipt).catch((error) =>
      mayPassLater(error) ? 'unseen' : null,
    );
    if (left === 'SENT') taken++;
    if (left === 'unseen' || (left === 'SENT' && taken < REPORTED_AFTER_LOOKS)) continue;
    if (left) tellQueued({ receiptAt: queued.printer.name, receipt, isRoutine: true });
    return;
  }
}

/** Null once it is out. What has come out fills most of a queue, and is left out of what is read. */
async function whereItIsLeft({ jobId, printer }: QueuedReceipt, place: Place) {
  for (const status of LEFT) {
    const jobs = await newestPrintJobs({ printerId: printer.id, status }, place);
    if (jobs.some(({ id }) => id === jobId)) return status;
  }
  return null;
}
