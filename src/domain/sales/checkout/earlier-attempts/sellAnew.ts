import { BRANCH_HEADER } from '@/core/api/apiClient';
import { mayPassLater } from '@/core/errors/failedWrite';
import { runMutation } from '@/core/writes/runMutation';
import { transitionMutation } from '@/domain/orders/orderQueries';
import { BegunInTheWay } from '../payment/begunInTheWay';
import { forgetSale } from '../sale-record/currentSale';
import type { PlacedSale } from '../sale-record/types';

/**
 * Only for `begunPaymentsCount`: the order of a cart takes no other payment than the one that was begun for it. So it
 * is cancelled, and the next charge makes another one. Answers whether it may.
 */
export async function mayBeSoldAnew(sale: PlacedSale, problem: unknown): Promise<boolean> {
  if (!(problem instanceof BegunInTheWay && problem.canGiveWay)) return false;
  const { orderId: id, locationId } = sale;
  const reason = 'Se cobra con otro medio';
  const headers = locationId ? { [BRANCH_HEADER]: locationId } : undefined;
  try {
    await runMutation(transitionMutation, { id, action: 'cancel', reason, headers });
  } catch (error) {
    if (mayPassLater(error)) throw error;
    // Once the kitchen has begun, that takes more rights than selling does.
    return false;
  }
  forgetSale();
  return true;
}
