import type { PosOrder } from '@/domain/orders/types';
import { linesSent } from '../../cart/linesLeft';
import type { ActiveOrder } from '../../cart/types';
import { hasDishes } from '../../requests/hasDishes';
import type { SaleProgress } from '../sale-record/types';
import { tellStillOpen } from './cancelUnsold';
import { cookOnAccount } from './cookOnAccount';

/**
 * For the order of an emptied cart with which a colleague has gone on: its guests are charged for all of it, so that all
 * of it is cooked. After a restart, `cart` is unknown, and only people can tell the kitchen.
 */
export async function leaveWithColleague(
  sale: SaleProgress,
  order: PosOrder,
  cart: ActiveOrder | undefined,
) {
  const isThere = cart && hasDishes(order, linesSent(cart.items, sale.lines));
  if (isThere) await cookOnAccount({ ...sale, orderId: order.id }, cart);
  tellStillOpen(
    order,
    isThere
      ? 'Otra persona siguió con ella, y lo que vaciaste va a la cocina. Si no se lo llevan, descontalo ahí.'
      : 'Otra persona siguió con ella. Si esperan lo que vaciaste, avisá a la cocina; si no, descontalo ahí.',
  );
}
