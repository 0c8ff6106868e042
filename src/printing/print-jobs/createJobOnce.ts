import { hashKey } from '@tanstack/react-query';
import type { PagedList } from '@/core/cache/pagedList';
import { isUnanswered } from '@/core/errors/httpStatus';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import type { NewPrintJob, PrintJob, PrintJobStatus } from './PrintJob';

/** The clocks of devices are wrong by minutes. */
const CLOCK_TOLERANCE_MS = 10 * 60_000;

/** When the jobs were sent of which nobody knows whether they arrived. */
const unheard = new Map<string, number>();
/** Jobs that were answered. Another one like them is a copy that somebody wants. */
const answered = new Set<string>();

const GIVEN_UP: ReadonlySet<PrintJobStatus> = new Set(['FAILED', 'CANCELLED']);

type Queue = {
  create: () => Promise<PrintJob>;
  list: (page: number) => Promise<PagedList<PrintJob>>;
};

/**
 * People print again what failed. So after a lost answer the queue tells whether the job is there: at
 * once, or before it is sent again if the network was gone for longer.
 */
export async function createJobOnce(job: NewPrintJob, queue: Queue): Promise<PrintJob> {
  const identity = identityOf(job);
  const sentBefore = unheard.get(identity);
  const sentAt = sentBefore ?? Date.now();
  const find = () => findJob(queue, identity, sentAt - CLOCK_TOLERANCE_MS);
  const earlier = sentBefore === undefined ? null : await find();
  unheard.set(identity, sentAt);
  try {
    const created =
      earlier ??
      (await doneDespiteError(queue.create(), async (error) =>
        isUnanswered(error) ? find() : null,
      ));
    answered.add(created.id);
    unheard.delete(identity);
    return created;
  } catch (error) {
    if (!isUnanswered(error)) unheard.delete(identity);
    throw error;
  }
}

const identityOf = ({
  orderId,
  type,
  payloadJson,
}: Pick<PrintJob, 'orderId' | 'type' | 'payloadJson'>) => hashKey([orderId, type, payloadJson]);

/** It may be printed by now. New jobs stand at one of the queue's ends. */
async function findJob({ list }: Queue, identity: string, since: number) {
  const { items, meta } = await list(1);
  const pageCount = Math.ceil(meta.total / meta.limit);
  const last = pageCount > 1 ? (await list(pageCount)).items : [];
  const isIt = (job: PrintJob) =>
    !answered.has(job.id) &&
    !GIVEN_UP.has(job.status) &&
    Date.parse(job.createdAt) >= since &&
    identityOf(job) === identity;
  return [...items, ...last].find(isIt) ?? null;
}
