import { useState } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';
import { unheardChargeOf } from '@/domain/sales/payments/unheardTables';

/** Within it, what happens to the account is taken for the work of whoever has just changed it here. */
const OWN_CHANGE_MS = 10_000;

const ENDS: Readonly<Record<string, string>> = {
  COMPLETED: 'se cobró',
  REFUNDED: 'se reembolsó',
  CANCELLED: 'se canceló',
  VOIDED: 'se anuló',
};

/** When the accounts of tables were last changed here, by the tables' ids. */
const changedAt = new Map<string, number>();

export const noteOwnChange = (tableId: string) => void changedAt.set(tableId, steadyNow());

/** Tells why the sheet of a table closes by itself when its last order was charged on another device. */
export function useAccountEnd(table: DiningTable, openOrders: readonly PosOrder[]) {
  const [openedAt] = useState(steadyNow);
  const latest = openOrders.at(-1);
  const [lastOpen, setLastOpen] = useState(latest);
  if (latest && latest !== lastOpen) setLastOpen(latest);

  async function tell({ id }: PosOrder) {
    // Its own notice says what came of that.
    if (unheardChargeOf(table.id)) return;
    const order = await fetchOrderById(id).catch(() => undefined);
    // The live link may be faster than the answer to what was done here.
    const isOwn = (changedAt.get(table.id) ?? 0) > Math.max(openedAt, steadyNow() - OWN_CHANGE_MS);
    const isElsewhere = table.locationId !== useCurrentUserStore.getState().activeBranchId;
    if (!order || isOwn || isElsewhere) return;
    const end = isClosed(order.status) ? ENDS[order.status] : 'pasó a otra mesa';
    // It may have been paid from here, with an answer that never came.
    const place = unheardPaymentOf(id) ? '' : ' desde otro dispositivo';
    addToast({
      title: `La mesa ${table.code} ya no tiene pedidos abiertos`,
      description: `La ${orderLabel(order)} ${end}${place}.`,
    });
  }

  return () => {
    if (lastOpen) void tell(lastOpen);
  };
}
