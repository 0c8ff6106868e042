import { followNotice } from '@/core/cache/followNotice';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { plainName } from '@/core/text/plainName';
import { dueOf } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import { loadedTableCode, openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { isOwedBy } from '@/domain/room/tables/useNamesakes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';
import { wasCartSent } from '@/domain/sales/checkout/sale-record/wasCartSent';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import {
  getOfflineSales,
  refreshOfflineSales,
  subscribeToOfflineSales,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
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
  takeLinesAlong(() => cart.attachToOrder(roundAccount(account)), account.tableId);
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

type Unsent = Pick<OfflineSale, 'key' | 'customer' | 'unpaid'>;

/** For accounts that nobody could add to. Guests who have two pay one of them and leave. */
export function tellOfNamesakes(
  accounts: readonly PosOrder[],
  /** They wait on this device. */
  unsent: readonly Unsent[],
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
  followNamesakes(notice, accounts, unsent);
}

/** Whoever reads the notice later would ask the guests for what they have paid by then. */
function followNamesakes(notice: string, accounts: readonly PosOrder[], unsent: readonly Unsent[]) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const query = openOrdersQuery(activeBranchId);
  const name = plainName(accounts[0]?.orderName ?? unsent[0]?.customer);
  const isWaiting = ({ key }: Unsent) =>
    getOfflineSales().some((sale) => sale.key === key && sale.unpaid !== undefined);

  async function tellAgain() {
    // Only for `joinsOpenOrders`: what has joined an account is in that one's sum by now.
    await refreshOfflineSales().catch(() => undefined);
    const isOutdated = queryClient.getQueryState(query.queryKey)?.isInvalidated;
    if (isOutdated || !isNoticeShown(notice)) return;
    const open = queryClient.getQueryData(query.queryKey) ?? [];
    const isTold = ({ id, offlineId }: PosOrder) =>
      accounts.some((told) => told.id === id) || unsent.some(({ key }) => key === offlineId);
    const now = owedOrders(open).filter(
      (order) => isTold(order) && isOwedBy(name, order, getOfflineSales()),
    );
    const left = unsent.filter(
      (sale) => isWaiting(sale) && !open.some(({ offlineId }) => offlineId === sale.key),
    );
    const isSame =
      left.length === unsent.length && computeAccountTotal(now) === computeAccountTotal(accounts);
    if (isSame) return;
    if (now.length + left.length === 0) dismissNotice(notice);
    else tellOfNamesakes(now, left);
  }
  followNotice(notice, query, () => void tellAgain());
  if (unsent.length === 0) return;

  /** Only the service can tell what has become of one that doesn't wait here any more. */
  function readIfSent() {
    if (!isNoticeShown(notice)) stop();
    else if (!unsent.every(isWaiting))
      void queryClient.invalidateQueries({ queryKey: query.queryKey });
  }
  const stop = subscribeToOfflineSales(readIfSent);
  readIfSent();
}
