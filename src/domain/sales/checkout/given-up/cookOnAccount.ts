import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesSent, unitsOf } from '../../cart/linesLeft';
import type { ActiveOrder } from '../../cart/types';
import { handOnLeft } from '../../offline-queue/kitchen/handOnTicket';
import { isJoined, sentToAccountAt } from '../sale-record/standing';
import type { SaleProgress } from '../sale-record/types';
import { warnOfJoined } from './joinedAccount';

/**
 * The account of others, or an order that is theirs, too, has what a cart was sent as. Nobody cancels that for this cart,
 * so the kitchen gets its dishes as they leave it.
 */
export async function cookOnAccount(sale: SaleProgress, cart: ActiveOrder) {
  const { cartId, orderId, lines, accountAt, createdWith, standing } = sale;
  const items = linesSent(cart.items, lines);
  if (unitsOf(items) < unitsOf(lines)) warnOfJoined(sale);
  if (items.length === 0) return;
  const { tableId = null, tableLabel = null } = accountAt ?? createdWith ?? {};
  const dishes = { ...dishesOfCart(cart, items, cartId), tableId };
  const repeated = standing === 'presumed' ? 'perhaps' : undefined;
  const joined = { isJoined: isJoined(sale), sentAt: sentToAccountAt(sale) };
  await handOnLeft({ dishes, tableLabel, repeated, ...joined }, orderId ?? cartId);
}
