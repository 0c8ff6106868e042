import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { newestPrintJobs, type Place } from '../print-jobs/printJobsApi';
import { pause } from '../transport/pause';
import type { QueuedReceipt } from './queueReceipt';
import { tellQueued } from './tellQueued';

/** Stations look every 15 seconds. */
const LOOK_AFTER_MS = 20_000;
/** Whoever has taken it reports within a minute. */
const LOOKS = 3;

/** For a receipt that nobody has asked for: it is news only where it doesn't come out. */
export async function tellUnlessOut(
  { jobId, printer }: QueuedReceipt,
  receipt: Place & Parameters<typeof tellQueued>[0]['receipt'],
): Promise<void> {
  const { user } = useCurrentUserStore.getState();
  for (let look = 1; look <= LOOKS; look++) {
    await pause(LOOK_AFTER_MS);
    if (useCurrentUserStore.getState().user?.id !== user?.id) return;
    const jobs = await newestPrintJobs({ printerId: printer.id }, receipt).catch(() => []);
    const status = jobs.find(({ id }) => id === jobId)?.status;
    if (status === 'SENT' && look < LOOKS) continue;
    const isLeft = status === 'PENDING' || status === 'FAILED' || status === 'SENT';
    if (isLeft) tellQueued({ receiptAt: printer.name, receipt, isRoutine: true });
    return;
  }
}
