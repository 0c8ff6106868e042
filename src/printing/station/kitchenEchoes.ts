import { jobIdentity } from '../print-jobs/jobIdentity';
import { isKitchenJobType } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';

/** Browsers repeat a request at once when its line breaks. Nobody asks for a copy that quickly. */
const ECHO_MS = 5000;

/** When the jobs were made whose kitchen tickets came out here last. */
const printed = new Map<string, number>();

/**
 * Kitchen tickets that the server got twice from one sending, where a second one on paper is a second dish.
 */
export const kitchenEchoes = {
  has(job: PrintJob): boolean {
    const madeAt = isKitchenJobType(job.type) ? printed.get(jobIdentity(job)) : undefined;
    return madeAt !== undefined && Math.abs(Date.parse(job.createdAt) - madeAt) < ECHO_MS;
  },
  /** Keeps what is needed to know the echo of a job that was printed. */
  note(job: PrintJob) {
    const madeAt = Date.parse(job.createdAt);
    for (const [identity, earlier] of printed) {
      if (madeAt - earlier > ECHO_MS) printed.delete(identity);
    }
    if (isKitchenJobType(job.type)) printed.set(jobIdentity(job), madeAt);
  },
};
