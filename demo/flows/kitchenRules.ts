import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { Order } from '../records/sales';
import type { State } from '../state';

/** Whether somebody looks at the orders of a branch before its kitchen does. */
export const reviewsOrders = ({ branches }: State, branchId: string): boolean =>
  Boolean(branches.get(branchId)?.settings.requiresReviewBeforeFulfillment);

/** What the kitchen had before the branch began to review stays there. */
export const waitsForReview = ({ status, awaitsReview }: Order): boolean =>
  status === 'PENDING' && awaitsReview === true;

/** Whether the kitchen's screens show an order. */
export const isOnScreens = (state: State, order: Order): boolean =>
  isSwitchedOn(state.branches.get(order.locationId)?.settings, 'kdsEnabled') &&
  !waitsForReview(order);
