import { withinLimit } from '@/core/api/timeLimit';
import { serviceNow } from '@/core/dates/serviceClock';
import { isPrintableJob } from './jobTypes';
import type { PrintJob } from './PrintJob';
import { listPrintJobs, type Place } from './printJobsApi';

/** Stations look every 15 seconds. In a rush, they print what cooks wait for first. */
const TAKEN_WITHIN_MS = 2 * 60_000;
/** Somebody waits for the answer. */
const ANSWERED_MS = 3000;
const ENOUGH_JOBS = 10;

/** Whether papers for a registered printer wait in vain. While nobody can tell, somebody may print there. */
export async function isLeftAlone(printerId: string, place: Place): Promise<boolean> {
  const filters = { printerId, status: 'PENDING', limit: ENOUGH_JOBS } as const;
  try {
    const reading = listPrintJobs(filters, place);
    const { items } = await withinLimit(reading, { milliseconds: ANSWERED_MS });
    return items.some(waitsInVain);
  } catch {
    return false;
  }
}

/** What people have put back into the queue has only just come in again. */
const waitsInVain = (job: PrintJob) =>
  isPrintableJob(job) &&
  job.attempts === 0 &&
  serviceNow() - Date.parse(job.createdAt) > TAKEN_WITHIN_MS;
