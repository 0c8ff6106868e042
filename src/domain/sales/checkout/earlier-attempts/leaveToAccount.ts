import { dueOf } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { linesSent } from '../../cart/linesLeft';
import { cookOnAccount } from '../given-up/cookOnAccount';
import { joinedAccountName, warnOfJoined } from '../given-up/joinedAccount';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import { isJoined } from '../sale-record/standing';
import type { SaleProgress } from '../sale-record/types';
import { RestInCart } from './refuseIfQueued';
import { takeOut } from './takeOut';
import { leaveUnheard } from './unansweredCharge';

/**
 * Only for `joinsOpenOrders`: the dishes are on an account that others have, too, where they are charged. They leave
 * the cart for good.
 */
export async function leaveToAccount(sale: SaleProgress): Promise<RestInCart> {
  await cookOnAccount(sale, useActiveOrderStore.getState());
  const account = joinedAccountName(sale);
  return new RestInCart(`Lo que enviaste ya está en ${account}: se cobra ahí.${takeOut(sale)}`);
}

/** The same for an order of its own that a colleague has gone on with: it is charged with what they have added. */
export async function leaveToColleague(
  earlier: SaleProgress,
  order: PosOrder,
): Promise<RestInCart> {
  noteSale(earlier, 'orderKnown', order.id, dueOf(order));
  leaveUnheard(earlier);
  await cookOnAccount(earlier, useActiveOrderStore.getState());
  return new RestInCart(
    `Otra persona siguió con la orden ${orderLabel(order)}, que ya tiene lo que enviaste: se cobra ahí.${takeOut(earlier, order)}`,
  );
}

/** Nothing of it may be sold again with the rest of the cart. */
export async function leaveEarlierToAccount(earlier: SaleProgress) {
  forgetEarlier(earlier);
  const { items } = useActiveOrderStore.getState();
  if (linesSent(items, earlier.lines).length > 0) throw await leaveToAccount(earlier);
  warnOfJoined(earlier);
}

/** The same for whoever sells without the service, which alone could tell what became of those without an answer. */
export async function refuseIfOnAccount(sale: SaleProgress) {
  for (const earlier of earlierSales(sale)) {
    if (isJoined(earlier)) await leaveEarlierToAccount(earlier);
    else if (earlier.accountAt && !earlier.orderId) warnOfJoined(earlier);
  }
}
