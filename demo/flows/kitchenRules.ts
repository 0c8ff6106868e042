import type { Order } from '../records/sales';
import type { State } from '../state';

/** Where sales are reviewed first, somebody sends them on to the kitchen. */
export const waitsForReview = (
  { branches }: State,
  { locationId, status }: Pick<Order, 'locationId' | 'status'>,
): boolean =>
  status === 'PENDING' &&
  Boolean(branches.get(locationId)?.settings.requiresReviewBeforeFulfillment);

/** Whether the kitchen's screens show an order. */
export const isOnScreens = (state: State, order: Order): boolean =>
  state.branches.get(order.locationId)?.settings.kdsEnabled !== false &&
  !waitsForReview(state, order);
