import { mayPassLater } from '@/core/errors/failedWrite';
import { checkService, isOnline } from '../../offline-queue/sending/offlineQueue';
import { SaleProblem } from '../../SaleProblem';

/** It is known to be silent, and the queue can't take what was to be sent. */
export class ServiceAway extends SaleProblem {}

/** Whether an earlier charge may still be in: nobody has judged the one that failed. */
export const leavesDoubt = (failure: unknown) =>
  failure instanceof ServiceAway || mayPassLater(failure);

/** A refusal for want of a network, as it reads where there is one, and the service stumbles. */
export const asItIsNow = (refusal: string) =>
  isOnline() ? refusal.replace(/^Sin conexión/, 'El sistema no responde, y sin él') : refusal;

/** A slow service still does what can't wait in the queue. */
const SLOW_ANSWER_MS = 5000;

/**
 * Stops what the queue can't take, before anybody waits for a service that is known to be silent. It may
 * be back by now, so it is asked first.
 */
export async function needService(refusal: string) {
  if (!isOnline()) await checkService(SLOW_ANSWER_MS);
  if (!isOnline()) throw new ServiceAway(refusal);
}
