import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import type { PrintJob } from '../print-jobs/PrintJob';

/** A line that breaks for a moment makes nobody print anything. */
const OUTAGE_MS = 20_000;

/** By registered printers, when its queue was last asked for in vain, by the service's time. */
const stumbledAt = new Map<string, number>();
const unansweredAt = new Map<string, number>();

/**
 * While the service stumbles, tills print what they have sent to a kitchen: it may have taken that, and they can't
 * take it back. So they do when the whole house is without a network, and this station hears of it before they do.
 */
export const stumbles = {
  note(printerId: string, error: unknown) {
    const hasAnswered = httpStatusOf(error) !== undefined;
    if (mayBeDone(error)) (hasAnswered ? stumbledAt : unansweredAt).set(printerId, serviceNow());
  },
  hasWaitedThrough({ printerId, createdAt }: Pick<PrintJob, 'printerId' | 'createdAt'>) {
    const since = Date.parse(createdAt);
    const isOld = serviceNow() - since > OUTAGE_MS;
    return (
      since < (stumbledAt.get(printerId) ?? 0) ||
      (isOld && since < (unansweredAt.get(printerId) ?? 0))
    );
  },
};
