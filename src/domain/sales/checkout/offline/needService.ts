import { checkService, isOnline } from '../../offline-queue/offlineQueue';
import { SaleProblem } from '../../SaleProblem';

/**
 * Stops what the queue can't take, before anybody waits for a service that is known to be silent. It may
 * be back by now, so it is asked first.
 */
export async function needService(refusal: string) {
  if (!isOnline()) await checkService();
  if (!isOnline()) throw new SaleProblem(refusal);
}
