import { serviceNow } from '@/core/dates/serviceClock';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import type { PrintJob } from '../print-jobs/PrintJob';

/** When the service last stumbled over the queue of a registered printer, by its own time. */
const stumbledAt = new Map<string, number>();

/**
 * While the service stumbles, tills print what they have sent to a kitchen: it may have taken that, and they can't
 * take it back.
 */
export const stumbles = {
  note(printerId: string, error: unknown) {
    const hasAnswered = httpStatusOf(error) !== undefined;
    if (hasAnswered && mayBeDone(error)) stumbledAt.set(printerId, serviceNow());
  },
  hasWaitedThrough: ({ printerId, createdAt }: Pick<PrintJob, 'printerId' | 'createdAt'>) =>
    Date.parse(createdAt) < (stumbledAt.get(printerId) ?? 0),
};
