import { jobIdentity } from '../print-jobs/createPrintJob';
import { isKitchenJobType, isOfDevice } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';

/** Browsers repeat a request at once when its line breaks. Nobody asks for a copy that quickly. */
const ECHO_MS = 5000;

type Sending = { madeAt: number; jobIds: readonly string[] };

/** What the kitchen got on paper last. */
const sendings = new Map<string, Sending>();

/**
 * A ticket without an order may well be wanted twice, and two of the service's own are two rounds of the same: nobody
 * sends those.
 */
const mayEcho = (job: PrintJob) =>
  isKitchenJobType(job.type) && job.orderId != null && isOfDevice(job);

const sendingOf = (job: PrintJob): Sending | undefined => {
  const known = mayEcho(job) ? sendings.get(jobIdentity(job)) : undefined;
  return known && Math.abs(Date.parse(job.createdAt) - known.madeAt) < ECHO_MS ? known : undefined;
};

/**
 * Kitchen tickets that the server got twice from one sending, where a second one on paper is a second dish.
 */
export const kitchenEchoes = {
  has(job: PrintJob): boolean {
    const sending = sendingOf(job);
    // The same job comes again only when people ask for it.
    return sending !== undefined && !sending.jobIds.includes(job.id);
  },
  /** Keeps what is needed to know the echo of a job that is done, and the job itself. */
  note(job: PrintJob) {
    const { madeAt, jobIds } = sendingOf(job) ?? { madeAt: Date.parse(job.createdAt), jobIds: [] };
    for (const [identity, earlier] of sendings) {
      if (madeAt - earlier.madeAt > ECHO_MS) sendings.delete(identity);
    }
    if (mayEcho(job)) sendings.set(jobIdentity(job), { madeAt, jobIds: [...jobIds, job.id] });
  },
};
