import { followNotice } from '@/core/cache/followNotice';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { plainName } from '@/core/text/plainName';
import { dueOf } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import { loadedTableCode, openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';
import { wasCartSent } from '@/domain/sales/checkout/sale-record/wasCartSent';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';

/**
 * Sends the cart as a round of an open account. What fails stays in the cart, for that account. Null where nothing has
 * changed: for the second of two quick taps, and without a network.
 */
export async function addCartTo(
  account: PosOrder,
  confirmRound: () => Promise<boolean>,
): Promise<boolean | null> {
  const cart = useActiveOrderStore.getState();
  if (cart.attachedOrder) return null;
  const before = cart.snapshotCart();
  takeLinesAlong(() => cart.attachToOrder(roundAccount(account)));
  // The sheet still shows it.
  cart.setOrderName(cart.orderName);
  const tableCode = loadedTableCode(queryClient, account.tableId);
  if (tableCode) cart.setTable(account.tableId, tableCode);
  if (await confirmRound()) return true;
  if (isOnline() || tableCode || wasCartSent()) return false;
  // Only rounds for a table can wait on the device. This one can as an account of its own.
  cart.restoreCart(before);
  return null;
}

/** For accounts that nobody could add to. Guests who have two pay one of them and leave. */
export function tellOfNamesakes(
  accounts: readonly PosOrder[],
  /** They wait on this device. */
  unsent: readonly Pick<OfflineSale, 'customer' | 'unpaid'>[],
) {
  const name = accounts[0]?.orderName ?? unsent[0]?.customer;
  if (!name) return;
  const count = accounts.length + unsent.length;
  const places = [
    ...accounts.map((account) => `la ${orderLabel(account)}`),
    unsent.length === 1 && 'una guardada sin conexión',
    unsent.length > 1 && `${unsent.length} guardadas sin conexión`,
  ].filter(Boolean);
  const due = [...accounts.map(dueOf), ...unsent.map(({ unpaid = 0 }) => unpaid)].reduce(
    (sum, one) => sum.plus(one),
    toDecimal(0),
  );
  const notice = addToast({
    title: `${name} tiene ${count === 1 ? 'otra cuenta' : `otras ${count} cuentas`} sin pagar`,
    description: `Debe ${formatCLP(due)} en ${places.join(' y ')}. Si es la misma persona, cobrale ${count === 1 ? 'las dos' : 'todas'}.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: `accounts of ${plainName(name)}`,
  });
  if (accounts.length === 0) return;
  // Whoever reads it later would ask the guests for what they have paid by then.
  const { activeBranchId } = useCurrentUserStore.getState();
  followNotice(notice, openOrdersQuery(activeBranchId), (open) => {
    const now = owedOrders(open).filter(({ id }) => accounts.some((told) => told.id === id));
    if (computeAccountTotal(now) === computeAccountTotal(accounts)) return;
    if (now.length + unsent.length === 0) dismissNotice(notice);
    else tellOfNamesakes(now, unsent);
  });
}
