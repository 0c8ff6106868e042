import type { PagedList } from '@/core/cache/pagedList';
import { serviceNow } from '@/core/dates/serviceClock';
import { sendOnce } from '@/core/writes/sendOnce';
import { jobIdentity } from './jobIdentity';
import { newestJobs } from './newestJobs';
import type { NewPrintJob, PrintJob, PrintJobStatus } from './PrintJob';

/** The clocks of devices are wrong by minutes. */
const CLOCK_TOLERANCE_MS = 10 * 60_000;

/** Jobs that were answered. Another one like them is a copy that somebody wants. */
const answered = new Set<string>();

const GIVEN_UP: ReadonlySet<PrintJobStatus> = new Set(['FAILED', 'CANCELLED']);

type Queue = {
  create: () => Promise<PrintJob>;
  list: (page: number) => Promise<PagedList<PrintJob>>;
};

/** People print again what failed, which may be in the queue by now. */
export async function createJobOnce(job: NewPrintJob, { create, list }: Queue): Promise<PrintJob> {
  const identity = jobIdentity(job);
  const created = await sendOnce({
    target: identity,
    attempt: identity,
    look: async () => serviceNow() - CLOCK_TOLERANCE_MS,
    find: (since) => findJob(list, identity, since),
    send: create,
  });
  answered.add(created.id);
  return created;
}

/** It may be printed by now. */
async function findJob(list: Queue['list'], identity: string, since: number) {
  const isIt = (job: PrintJob) =>
    !answered.has(job.id) &&
    !GIVEN_UP.has(job.status) &&
    Date.parse(job.createdAt) >= since &&
    jobIdentity(job) === identity;
  return (await newestJobs(list)).find(isIt) ?? null;
}
