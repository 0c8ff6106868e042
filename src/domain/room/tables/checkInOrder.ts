import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import { showErrorToast } from '@/core/errors/errorToast';
import { offerLater } from '@/core/notices/offerLater';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { runMutation } from '@/core/writes/runMutation';
import { nameMutation, transitionMutation } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { getOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { paidMarkOf } from '@/domain/sales/offline-queue/sending/paidMark';
import { showDialog } from '@/ui';
import { watchScreen } from '@/ui/overlay/layers';
import { isNamedAfter, nameAfter } from '../reservations/seatedParty';
import { owedOrders } from './accountTotal';
import { mainTableOf } from './joinedTables';
import { groupByTable } from './openTableOrders';
import { openOrdersQuery, tablesQuery } from './tableQueries';

/*
 * A check-in opens an order for its party. It stays empty where their dishes come in others: from the terminal, from a
 * device without a network, or by the table's code. So it ends when they have paid, or have moved. Otherwise the table
 * would stay taken, and the next guests would pass for that party.
 */

/** After the payment of an order, once nobody at its table owes anything. */
export async function endCheckIn(paidId: string) {
  try {
    const { tableId, updatedAt } = await fetchOrderById(paidId);
    // A device may hear late that they have paid, and others sit there by then.
    const own = (await readLeft(tableId)).filter(({ createdAt }) => createdAt <= updatedAt);
    for (const { id } of own) await end(id);
  } catch {
    // Whoever needs the table finds the empty order there, and can end it.
  }
}

/** The dishes of a party have gone to another table, or were never theirs: only people know. */
export async function moveCheckIn(from: string, movedId: string, askedOf?: string): Promise<void> {
  const hasGoneOn = watchScreen();
  const left = (await readLeft(from)).find(({ id }) => id === (askedOf ?? id));
  const party = left?.orderName;
  if (!party) return;
  const title = `¿${party} también se cambió de mesa?`;
  if (hasGoneOn()) {
    // By then, other guests may have checked in there.
    const ask = () => void moveCheckIn(from, movedId, left.id).catch(showErrorToast);
    offerLater(title, 'Responder', ask);
    return;
  }
  const hasMoved = await showDialog({
    title,
    message: 'En la mesa de antes queda solo su check-in, sin productos.',
    confirmLabel: 'Sí, liberar la mesa',
    cancelLabel: 'No, sigue ahí',
  });
  if (!hasMoved) return;
  // What they have paid ahead is found by their name.
  const { orderName } = await fetchOrderById(movedId);
  if (!isNamedAfter(party, orderName) && !paidMarkOf(orderName)) {
    const name = { orderId: movedId, orderName: nameAfter(party, orderName) };
    await runMutation(nameMutation, name);
  }
  await end(left.id);
}

/** Not cancelled: an order that has just got a dish can't be completed. */
const end = (id: string) => runMutation(transitionMutation, { id, action: 'complete' });

/** The empty orders at a table where nothing else is open to be paid. */
async function readLeft(tableId: string | null): Promise<PosOrder[]> {
  if (!tableId) return [];
  const { activeBranchId } = useCurrentUserStore.getState();
  const [tables, orders] = await Promise.all([
    lookNow(queryClient, tablesQuery(activeBranchId)),
    lookNow(queryClient, openOrdersQuery(activeBranchId)),
  ]);
  if (!tables || !orders) return [];
  const tableOf = mainTableOf(tables);
  const mainId = tableOf(tableId);
  const account = groupByTable(orders, tableOf).byTableList.get(mainId) ?? [];
  const isAwaited = getOfflineSales().some(
    (sale) => sale.tableId && tableOf(sale.tableId) === mainId,
  );
  if (isAwaited || owedOrders(account).length > 0) return [];
  return account.filter(({ items }) => items.length === 0);
}
