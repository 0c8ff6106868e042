import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { dueOf } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { loadedTableCode } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';

/**
 * Sends the cart as a round of an open account. What fails stays in the cart, for that account. Null for the second of
 * two quick taps.
 */
export async function addCartTo(
  account: PosOrder,
  confirmRound: () => Promise<boolean>,
): Promise<boolean | null> {
  const cart = useActiveOrderStore.getState();
  if (cart.attachedOrder) return null;
  takeLinesAlong(() => cart.attachToOrder(roundAccount(account)));
  // The sheet still shows it.
  cart.setOrderName(cart.orderName);
  const tableCode = loadedTableCode(queryClient, account.tableId);
  if (tableCode) cart.setTable(account.tableId, tableCode);
  if (!(await confirmRound())) return false;
  // The next guest doesn't sit there.
  if (useActiveOrderStore.getState().items.length === 0) cart.clearOrder();
  return true;
}

/** For accounts that nobody could add to. Guests who have two pay one of them and leave. */
export function tellOfNamesakes(accounts: readonly PosOrder[]) {
  const [account] = accounts;
  if (!account) return;
  addToast({
    title: `${account.orderName} tiene otra cuenta sin pagar`,
    description: `La ${orderLabel(account)} debe ${formatCLP(dueOf(account))}. Si es la misma persona, cobrale las dos.`,
    color: 'warning',
    timeout: 0,
  });
}
