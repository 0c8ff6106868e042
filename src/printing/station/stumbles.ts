import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import type { PrintJob } from '../print-jobs/PrintJob';

/** A line that breaks for a moment makes nobody print anything. */
const OUTAGE_MS = 20_000;

/** From the first to the last time that a queue was asked for in vain. */
type Outage = { first: number; last: number; isOver: boolean };

/** By registered printers and the service's time. */
const stumbledAt = new Map<string, number>();
const outages = new Map<string, Outage>();

/**
 * While the service stumbles, tills print what they have sent to a kitchen: it may have taken that, and they can't
 * take it back. So they do when the whole house is without a network, and this station hears of it before they do.
 */
export const stumbles = {
  note(printerId: string, error: unknown) {
    if (!mayBeDone(error)) return;
    const last = serviceNow();
    const known = outages.get(printerId);
    const first = known && !known.isOver ? known.first : last;
    if (httpStatusOf(error) !== undefined) stumbledAt.set(printerId, last);
    else outages.set(printerId, { first, last, isOver: false });
  },
  noteAnswer(printerId: string) {
    const outage = outages.get(printerId);
    if (outage) outage.isOver = true;
  },
  hasWaitedThrough({ printerId, createdAt }: Pick<PrintJob, 'printerId' | 'createdAt'>) {
    const since = Date.parse(createdAt);
    const isOld = serviceNow() - since > OUTAGE_MS;
    const { first = 0, last = 0 } = outages.get(printerId) ?? {};
    return (
      since < (stumbledAt.get(printerId) ?? 0) ||
      // What came in later was sent over a line that works, and only this station had none.
      (isOld && since < Math.min(first + OUTAGE_MS, last))
    );
  },
};
