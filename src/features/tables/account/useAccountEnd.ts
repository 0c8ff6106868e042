import { useRef, useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { unheardChargeOf } from '@/domain/sales/payments/unheardTables';

/** Within it, what happens to the account is taken for the work of whoever has just changed it here. */
const OWN_CHANGE_MS = 10_000;

const ENDS: Readonly<Record<string, string>> = {
  COMPLETED: 'se cobró',
  REFUNDED: 'se reembolsó',
  CANCELLED: 'se canceló',
  VOIDED: 'se anuló',
};

/** Tells why the sheet of a table closes by itself when its last order was charged on another device. */
export function useAccountEnd(table: DiningTable, openOrders: readonly PosOrder[]) {
  const changedAt = useRef(0);
  const latest = openOrders.at(-1);
  const [lastOpen, setLastOpen] = useState(latest);
  if (latest && latest !== lastOpen) setLastOpen(latest);

  async function tell({ id }: PosOrder) {
    // Its own notice says what came of that.
    if (unheardChargeOf(table.id)) return;
    const order = await fetchOrderById(id).catch(() => undefined);
    // The live link may be faster than the answer to what was done here.
    const isOwn = Date.now() - changedAt.current < OWN_CHANGE_MS;
    const isElsewhere = table.locationId !== useCurrentUserStore.getState().activeBranchId;
    if (!order || isOwn || isElsewhere) return;
    const end = isClosed(order.status) ? ENDS[order.status] : 'pasó a otra mesa';
    addToast({
      title: `La mesa ${table.code} ya no tiene pedidos abiertos`,
      description: `La ${orderLabel(order)} ${end} desde otro dispositivo.`,
    });
  }

  return {
    noteOwnChange: () => {
      changedAt.current = Date.now();
    },
    tellOfEnd: () => {
      if (lastOpen) void tell(lastOpen);
    },
  };
}
