import { isOnline } from '../../offline-queue/sending/offlineQueue';
import { OFFLINE_PROMOTIONS_MISSING } from '../../payments/offlineBlockTexts';
import type { SaleProblem } from '../../SaleProblem';
import { OtherTotal } from '../payment/refuseOtherTotal';
import { checkoutStore, fail, stop } from './checkoutStore';

/**
 * Says why a sale isn't queued. During an outage, the sheet leaves out by itself what only the service could have taken
 * off, unless that is known to have done so.
 */
export function stopOffline(problem: SaleProblem, isTotalKnown: boolean, methodId?: string): false {
  const isOfSheet =
    problem instanceof OtherTotal &&
    !isOnline() &&
    !isTotalKnown &&
    !checkoutStore.getState().asked;
  return isOfSheet
    ? fail(`${OFFLINE_PROMOTIONS_MISSING} Revisá el total y volvé a cobrar.`)
    : stop(problem, methodId);
}
