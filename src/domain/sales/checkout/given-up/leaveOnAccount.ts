import { linesSent } from '../../cart/linesLeft';
import type { ActiveOrder } from '../../cart/types';
import { type Account, hasGot } from '../../offline-queue/why-it-waits/whereItGoes';
import { accountsAt } from '../../requests/accountsAt';
import { send } from '../../requests/send';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { cookOnAccount } from './cookOnAccount';
import { leaveOutDiscount, tellThatThere } from './joinedAccount';

/** Only for `joinsOpenOrders`: the account of others has what was in an emptied cart. Nobody cancels that for it. */
export function leaveOnAccount(sale: SaleProgress, cart: ActiveOrder) {
  if (cart.discount && !sale.hasDiscount) leaveOutDiscount(sale, cart);
  else tellThatThere(sale);
  return cookOnAccount(sale, cart);
}

/**
 * Looks for what was sent for an account and never answered: that one tells by its dishes. Answers whether it has any
 * like these.
 */
export async function findOnAccount(
  sale: SaleProgress,
  { items, notes }: ActiveOrder,
): Promise<boolean> {
  const { cartId, accountAt, orderId, locationId, lines } = sale;
  if (!accountAt?.tableId || orderId) return false;
  const place = { tableId: accountAt.tableId, locationId: locationId ?? undefined };
  const { accounts } = await accountsAt<Account>(send, place);
  // The service may make an order of its own of it, which can be cancelled.
  if (accounts.some(({ offlineId }) => offlineId === cartId)) return false;
  const sent = { since: accountAt.since, dishes: linesSent(items, lines), notes };
  const account = accounts.find((one) => hasGot(one, sent));
  if (account) noteSale(sale, 'accountPresumed', account.id);
  return account !== undefined;
}
