import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesSent, unitsOf } from '../../cart/linesLeft';
import type { ActiveOrder } from '../../cart/types';
import { handOnJoined } from '../../offline-queue/kitchen/handOnTicket';
import type { SaleProgress } from '../sale-record/types';
import { warnOfJoined } from './joinedAccount';

/**
 * The account of others has what a cart was sent as. Nobody cancels that for this cart, so the kitchen gets its dishes
 * as they leave it.
 */
export async function cookOnAccount(sale: SaleProgress, cart: ActiveOrder) {
  const { cartId, orderId, lines, accountAt, isPresumed } = sale;
  const items = linesSent(cart.items, lines);
  if (unitsOf(items) < unitsOf(lines)) warnOfJoined(sale);
  if (items.length === 0) return;
  const { tableId = null, tableLabel = null } = accountAt ?? {};
  const dishes = { ...dishesOfCart(cart, items, cartId), tableId };
  const repeated = isPresumed ? 'perhaps' : undefined;
  await handOnJoined({ dishes, tableLabel, repeated }, orderId ?? cartId);
}
